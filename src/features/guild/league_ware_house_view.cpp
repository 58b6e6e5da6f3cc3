/*
 * Lists the goods in the guild's warehouse and lets a member request them. The window makes one
 * row per item id, and each row reads its state from the shared guild model, at first and again
 * after each event it listens to. Requests only send a message; the row changes when the model
 * reports news.
 */
#include "features/guild/league_ware_house_view.h"

#include "core/notice.h"
#include "data/model/hero/self_player_info.h"
#include "engine/base/log.h"
#include "features/guild/ware_house_rows.h"
#include "ui/kit/text/captions.h"

static std::string requirementText(const GuildItemState& item) {
  return texts("LeagueWareHouseItem.text2") + std::to_string(item.needWealth) + texts("LeagueWareHouseItem.text3");
}

LeagueWareHouseItem::LeagueWareHouseItem(int itemId, std::function<void()> showDetails) : View("LeagueWareHouseItem"), itemId_(itemId) {
  setCaptions(*this, {{"stockCaption", "LeagueWareHouseItem.text6"},
                      {"applicantsCaption", "LeagueWareHouseItem.text7"},
                      {"autoLabel", "LeagueWareHouseItem.text8"},
                      {"detailsBtn", "LeagueWareHouseItem.text9"}});
  showWareHouseGoods(*this, itemId);
  onTap("detailsBtn", std::move(showDetails));
  onTap("applyBtn", [this] { requestItem(); });
  for (auto event : {GlobalEventType::league_goodsAppli, GlobalEventType::league_contributeSet})
    models::leagueInfo->addEventListener(event, &LeagueWareHouseItem::reflesh, this);
  reflesh();
}

void LeagueWareHouseItem::reflesh() {
  // The row keeps the id and not a pointer, because the item may be missing from the model by the
  // time an event or a tap comes. A row without its item keeps its last texts.
  auto* item = models::leagueInfo->wareHouseList.getInfo(itemId_);
  if (!item) return;
  // Only the picture and caption of the button depend on this. requestItem sends the same message
  // whether or not the player is among the applicants.
  bool hasApplied = std::ranges::any_of(item->applyUsers, isSelf, &LeagueWareHouseUserInfo::userId);
  set("stockLabel", item->amount);
  set("needLabel", "（", requirementText(*item), "）");
  show("autoIcon", item->isAuto);
  set("applicantsLabel", item->applyUsers.size());
  showFrame("applyBtn", hasApplied ? "btn/ui_tabBtn1_4.png" : "btn/ui_tabBtn1_3.png");
  set("applyBtn", texts(hasApplied ? "LeagueWareHouseItem.text1" : "LeagueWareHouseItem.text5"));
}

void LeagueWareHouseItem::requestItem() {
  auto* item = models::leagueInfo->wareHouseList.getInfo(itemId_);
  if (!item) return;
  // The total contribution has to reach the item's requirement. With a requirement of 500, a total
  // of 499 shows the tip and sends nothing, while 500 sends the request.
  if (models::leagueInfo->myTotalGongxian < item->needWealth) return notice().showTip(requirementText(*item));
  LeagueMessageSender::applyWareHouseItem(itemId_);
}

LeagueWareHouseView::LeagueWareHouseView()
    : View("LeagueWareHouseView"), rows_(at<ListView>("listView"), [this](int64_t id) {
        int itemId = static_cast<int>(id);
        return make<LeagueWareHouseItem>(itemId, [this, itemId] { applications_.reopen(itemId); });
      }) {
  setCaptions(*this, {{"sourceLabel", "LeagueWareHouseView.text1"},
                      {"ruleLabel", "LeagueWareHouseView.text2"},
                      {"settingsBtn", "LeagueWareHouseView.text3"},
                      {"logBtn", "LeagueWareHouseView.text4"}});
  onTap("settingsBtn", [this] { settings_.reopen(); });
  onTap("logBtn", [this] { history_.reopen(); });
  models::leagueInfo->addEventListener(GlobalEventType::league_myInfo, &LeagueWareHouseView::showSettingsButton, this);
  showSettingsButton();

  models::leagueInfo->wareHouseList.initData();
  logLine("#帮派仓库请求");
  LeagueMessageSender::requestWareHouseList();
  logLine("#帮派仓库请求日志");
  LeagueMessageSender::requestWareHouseLog();
  // The rows are made once, from the ids the list holds at this point. Later events refresh what a
  // row shows, not which rows there are.
  rows_.show(wareHouseItemIds());
}

void LeagueWareHouseView::showSettingsButton() {
  showUsable("settingsBtn", models::leagueInfo->isOfficer());
  // A player who loses the office while the settings are open must not keep using them, so the
  // open panel is closed too.
  if (!models::leagueInfo->isOfficer()) settings_.close();
}
