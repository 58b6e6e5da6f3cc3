/*
 * Lets officers edit the warehouse rules and sends them in one go. Each LeagueContributionItem
 * keeps the setting it started with next to the edited one, so that save() can collect just the
 * rows that differ. Nothing reaches the server before the button is tapped.
 */
#include "features/guild/league_contribution_view.h"

#include "engine/scene/sprite.h"
#include "features/guild/ware_house_rows.h"
#include "ui/kit/text/captions.h"

// setting_ is copied from savedSetting_, so savedSetting_ has to stay declared first in the class.
LeagueContributionItem::LeagueContributionItem(const GuildItemState& item)
    : View("LeagueContributionItem"), savedSetting_{item.itemId, item.isAuto, item.needWealth}, setting_(savedSetting_) {
  constexpr int CONTRIBUTION_STEP = 500, MAX_CONTRIBUTION = 10'000;
  showWareHouseGoods(*this, item.itemId);
  set("stockLabel", item.amount);
  set("autoCaption", texts("LeagueContributionItem.text1"));
  show("autoIcon", savedSetting_.isAuto);
  at<CheckBox>("autoCheck").selected(savedSetting_.isAuto);
  at<CheckBox>("autoCheck").onChange([this](bool ticked) { setting_.isAuto = ticked; });
  onTap("minusBtn", [this] {
    // In steps of 500, 1000 becomes 500 and 500 stays.
    setNeededContribution(setting_.needWealth <= CONTRIBUTION_STEP ? CONTRIBUTION_STEP : setting_.needWealth - CONTRIBUTION_STEP);
  });
  onTap("plusBtn", [this] {
    // 9500 becomes 10000, which is the upper end.
    setNeededContribution(setting_.needWealth >= MAX_CONTRIBUTION ? MAX_CONTRIBUTION : setting_.needWealth + CONTRIBUTION_STEP);
  });
  setNeededContribution(item.needWealth);
}

// Changes the edited setting only; savedSetting_ stays the measure for checkChange().
void LeagueContributionItem::setNeededContribution(int need) {
  setting_.needWealth = need;
  set("needLabel", need);
}

LeagueContributionView::LeagueContributionView()
    : PopUp("LeagueContributionView"), rows_(at<ListView>("listView"), [](int64_t id) {
        const GuildItemState* item = models::leagueInfo->wareHouseList.getInfo(static_cast<int>(id));
        // An item the warehouse has no record of still gets a row, with its id and default values,
        // so that its rule can be set.
        return make<LeagueContributionItem>(item ? *item : GuildItemState{static_cast<int>(id)});
      }) {
  setCaptions(*this, {{"titleLabel", "LeagueContributionView.text1"},
                      {"goodsCaption", "LeagueContributionView.text2"},
                      {"needCaption", "LeagueContributionView.text3"},
                      {"okBtn", "LeagueContributionView.text4"}});
  onTap("okBtn", [this] { save(); });
  rows_.show(wareHouseItemIds());
}

void LeagueContributionView::save() {
  std::vector<GuildItemSetting> changed;
  for (int64_t id : rows_.ids())
    if (auto* row = rows_.find<LeagueContributionItem>(id); row && row->checkChange()) changed.push_back(row->getInfo());
  LeagueMessageSender::leagueContributeSet(changed);
  // Comes last, because the settings are read from the window's own rows.
  dispose();
}
