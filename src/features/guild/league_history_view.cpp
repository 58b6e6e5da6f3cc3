/*
 * Lists the goods handed out from the guild's warehouse, the latest first. The log is sorted once
 * when the window opens, and the rows refer to it by index.
 */
#include "features/guild/league_history_view.h"

#include "core/texts.h"
#include "data/model/people/league_info.h"
#include "data/model/system_date_info.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/controls/list_rows.h"

LeagueHistoryItem::LeagueHistoryItem(const LeagueWareHouseLogInfo& entry) : View("LeagueHistoryItem") {
  showReward(*this, "goodsCell",
             {.templateId = entry.itemId, .count = entry.amount, .strengthLevel = entry.strength, .stage = entry.stage});
  set("nameLabel", entry.request, "  ", models::systemDateInfo->secondsToDateString5(entry.date));
  set("dealCaption", texts("LeagueHistoryItem.text1"));
  set("dealLabel", entry.deal);
}

LeagueHistoryView::LeagueHistoryView()
    : PopUp("LeagueHistoryList"),
      log_(models::leagueInfo->wareHouseLog),
      rows_(at<ListView>("listView"), [this](int64_t index) { return make<LeagueHistoryItem>(log_[index]); }) {
  set("titleLabel", texts("LeagueHistoryView.text1"));
  show("emptyLabel", log_.empty());
  // Has to happen before the rows are shown, since they look up entries by index. Dates 30, 10, 20
  // become 10, 20, 30, and the reversed indexes 2, 1, 0 then show 30, 20, 10.
  std::ranges::stable_sort(log_, {}, &LeagueWareHouseLogInfo::date);
  auto newestFirst = allIndexes(log_.size());
  std::ranges::reverse(newestFirst);
  rows_.show(newestFirst);
}
