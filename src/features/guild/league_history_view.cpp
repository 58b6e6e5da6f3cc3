#include "features/guild/league_history_view.h"

#include "core/texts.h"
#include "data/model/people/league_info.h"
#include "data/model/system_date_info.h"
#include "ui/kit/cells/reward_cells.h"

LeagueHistoryItem::LeagueHistoryItem(const LeagueWareHouseLogInfo& entry) : View("LeagueHistoryItem") {
  auto& clock = *models::systemDateInfo.get();
  showReward(*this, "goodsCell", {entry.itemId, entry.amount, entry.strength, entry.stage});
  set("nameLabel", entry.request, "  ", clock.secondsToDateString5(entry.date));
  set("dealCaption", texts("LeagueHistoryItem.text1"));
  set("dealLabel", entry.deal);
}

LeagueHistoryView::LeagueHistoryView()
    : PopUp("LeagueHistoryList"),
      log_(models::leagueInfo->wareHouseLog),
      rows_(at<ListView>("listView"), [this](int64_t index) { return make<LeagueHistoryItem>(log_[static_cast<size_t>(index)]); }) {
  set("titleLabel", texts("LeagueHistoryView.text1"));
  show("emptyLabel", log_.empty());
  std::ranges::stable_sort(log_, {}, &LeagueWareHouseLogInfo::date);
  std::vector<int64_t> newestFirst;
  for (auto index = std::ssize(log_); index-- > 0;) newestFirst.push_back(index);
  rows_.show(newestFirst);
}
