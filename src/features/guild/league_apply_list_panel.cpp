/*
 * Lists the requests for one warehouse item and lets officers answer them. LeagueApplyListPanel
 * copies the requests from the guild model into users_ and builds a LeagueApplyListItem for each
 * index. A tap on a button sends the answer to the server; the list itself changes only when the
 * model reports league_goodsAppli and updateView() runs again.
 */
#include "features/guild/league_apply_list_panel.h"

#include "core/words.h"
#include "data/model/people/inspection.h"
#include "data/model/server_clock.h"
#include "data/static/hero/career_type.h"
#include "features/guild/ware_house_rows.h"
#include "ui/kit/controls/list_rows.h"
#include "ui/kit/text/captions.h"

// A user with a state set gets text5. Otherwise whole days since user.offline are counted: 47
// hours give 1 day, while 23 hours give 0 and so text4, as does a time slightly ahead of the
// server clock.
static std::string applicantStateText(const LeagueWareHouseUserInfo& user) {
  if (user.state) return texts("LeagueApplyListItem.text5");
  int64_t days = (serverTime() - user.offline) / SECONDS_PER_DAY;
  return days <= 0 ? texts("LeagueApplyListItem.text4") : texts("LeagueApplyListItem.text6", days);
}

LeagueApplyListItem::LeagueApplyListItem(const LeagueWareHouseUserInfo& user) : View("LeagueApplyItem") {
  setCaptions(*this, {{"gongxianCaption", "LeagueApplyListItem.text1"},
                      {"refuseBtn", "LeagueApplyListItem.text2"},
                      {"agreeBtn", "LeagueApplyListItem.text3"}});
  showFrame("headIcon", CareerType::getHeadPath(user.career));
  set("nameLabel", user.name);
  set("levelLabel", user.level, texts(Word::level));
  set("gongxianLabel", user.club_wealth);
  set("stateLabel", applicantStateText(user));
  // The handlers keep their own copy of user, because the entry in users_ is replaced at the next
  // update.
  onTap("headIcon", [user] { CommonMessageAdder::infoQuery(user.userId); });
  onTap("refuseBtn", [user] { LeagueMessageSender::dealWareHouseItem({GuildItemRequestDeal::refuse, user.userId, user.itemId}); });
  onTap("agreeBtn", [user] { LeagueMessageSender::dealWareHouseItem({GuildItemRequestDeal::give, user.userId, user.itemId}); });
  // The player's rank can change while the list is open, so the buttons are checked again then.
  models::leagueInfo->addEventListener(GlobalEventType::league_myInfo, &LeagueApplyListItem::showOfficerButtons, this);
  showOfficerButtons();
}

void LeagueApplyListItem::showOfficerButtons() {
  for (auto* button : {"refuseBtn", "agreeBtn"}) show(button, models::leagueInfo->isOfficer());
}

LeagueApplyListPanel::LeagueApplyListPanel(int itemId)
    : PopUp("LeagueApplyList"),
      itemId_(itemId),
      rows_(at<ListView>("listView"), [this](int64_t index) { return make<LeagueApplyListItem>(users_[index]); }) {
  setCaptions(*this, {{"titleLabel", "LeagueApplyListPanel.text1"}, {"stockCaption", "LeagueApplyListPanel.text2"}});
  showWareHouseGoods(*this, itemId);
  models::leagueInfo->addEventListener(GlobalEventType::league_goodsAppli, &LeagueApplyListPanel::updateView, this);
  updateView();
}

void LeagueApplyListPanel::updateView() {
  auto* item = models::leagueInfo->wareHouseList.getInfo(itemId_);
  // If the item is no longer in the warehouse list, the panel keeps what it showed last.
  if (!item) return;
  set("stockLabel", item->amount);
  // Rows are known by their index, and after an update the same index can mean another member. So
  // the old rows are removed before users_ changes.
  rows_.show({});
  users_ = item->applyUsers;
  // The last request comes first: three users give the indexes 2, 1, 0.
  auto newestFirst = allIndexes(users_.size());
  std::ranges::reverse(newestFirst);
  rows_.show(newestFirst);
  at<ListView>("listView").scrollToPercent(0, 0);
  show("emptyLabel", users_.empty());
}
