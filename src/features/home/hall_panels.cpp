/*
 * Lets the player upgrade the hall and water the trees of several friends with one request. Both
 * pop-ups check the limits against models::homeInfo before they send anything, answer a refusal
 * with a tip and stay open, and close once the request is sent. Neither changes the levels or
 * counts itself.
 */
#include "features/home/hall_panels.h"

#include "core/events/hud.h"
#include "core/events/realms.h"
#include "core/global_manager.h"
#include "core/modules.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/copies/sky_dream_land_info.h"
#include "data/model/people/friend_list.h"
#include "data/static/goods/category_type.h"
#include "engine/base/find.h"
#include "engine/scene/scroll.h"
#include "features/home/home_info.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/controls/usable.h"
#include "ui/kit/text/captions.h"
#include "ui/kit/windows/ui_panel_container.h"

static void showWoodSource() {
  if (!SkyDreamLandInfo::isOpen()) return notice().showTip(texts(Word::realmsClosed));
  // The open panels are closed before the new ones are asked for, and the map is requested before
  // the realms.
  globalManager.uiPanelContainer->close();
  modules().open(GlobalEventType::scene_showMapPanel, WORLD_MAP_PAGE);
  modules().open(GlobalEventType::copy_showRealms);
}

HomeLevelUpPanel::HomeLevelUpPanel() : PopUp("HomeLevelUp") {
  // Null at the highest level. The cost is then shown as 0 and the upgrade button is grey.
  auto* next = allTemplates::homeTemplateList->getTemplate(models::homeInfo->hallLevel + 1);
  setCaptions(*this, {{"titleLabel", "HomeLevelUpPanel.text2"},
                      {"getBtn", "HomeLevelUpPanel.text3"},
                      {"upgradeBtn", "HomeLevelUpPanel.text4"},
                      {"levelCaption", "HomeLevelUpPanel.text5"},
                      {"costCaption", "HomeLevelUpPanel.text6"},
                      {"gainCaption", "HomeLevelUpPanel.text7"},
                      {"sourceCaption", "HomeLevelUpPanel.text8"}});
  set("levelLabel", "Lv.", models::homeInfo->hallLevel);
  showCost(*this, "costCell", CategoryType::WUTONGMU, next ? next->upgradeCount : 0);
  greyUnless(at<Button>("upgradeBtn"), next != nullptr);
  onTap("getBtn", showWoodSource);
  onTap("upgradeBtn", [this] { upgrade(); });
}

void HomeLevelUpPanel::upgrade() {
  auto& home = *models::homeInfo;
  // Must come before canUpgrade, which is also false when there is no next level and would lead to
  // the tip for missing materials.
  if (home.hallLevel >= allTemplates::homeTemplateList->getHallMaxLevel()) return notice().showTip(texts("HomeLevelUpPanel.text9"));
  if (!home.canUpgrade()) return notice().showTip(texts("HomeLevelUpPanel.text1"));
  // Set before the message goes out, so the flag already stands when an answer arrives.
  home.hasRequestedUpgrade = true;
  HomeMessageSender::sendHomeUpgrade();
  dispose();
}

// friends_ and the list of players grow in step, so the index of a card also finds the user id for
// its button. Ids that aren't in the friend list and repeated ids are dropped from both: 5, 5 and
// an unknown 9 leave just 5.
HomeFriendListPanel::HomeFriendListPanel(const std::vector<int64_t>& friends)
    : PopUp("HelpWaterPanel"),
      cards_(at<ListView>("friendList"), [this](View& card, size_t index) { addVisitButton(card, friends_[index]); }) {
  std::vector<Ref<BasePlayerInfo>> players;
  for (int64_t id : friends) {
    auto friendInfo = models::friendList->getPlayer(id);
    if (!friendInfo || contains(friends_, id)) continue;
    friends_.push_back(id);
    players.push_back(friendInfo->info);
  }
  cards_.show(players);
  set("waterAllBtn", texts("FarmPanel.text3"));
  onTap("waterAllBtn", [this] { waterAll(); });
}

void HomeFriendListPanel::addVisitButton(View& card, int64_t userId) {
  card.show("inviteBtn", false);
  card.show("visitBtn", true);
  card.set("visitLabel", texts("HomeFriendListItem.text1"));
  // The id is captured by value, so the button doesn't depend on the index or the card's position.
  card.onTap("visitBtn", [this, userId] {
    HomeMessageSender::sendGetFriendHomeInfo(userId);
    dispose();
  });
}

void HomeFriendListPanel::waterAll() {
  int helpsLeft = HomeInfo::MAX_HELPS_PER_DAY - models::homeInfo->helpOthersCount;
  // Besides giving the tip, this guarantees a positive number for the resize below. A negative one
  // would turn into a huge size_t and cut nothing.
  if (helpsLeft <= 0) return notice().showTip(texts("HomePanel.text12"));
  HomeOwners friends{friends_};
  // Keeps the first friends in the list: with 8 friends and 3 helps left, the first 3 are sent.
  // The cut is made on a copy, so friends_ still matches the cards.
  friends.userIds.resize(std::min<size_t>(friends.userIds.size(), helpsLeft));
  HomeMessageSender::luckTreeWaterAll(friends);
  dispose();
}
