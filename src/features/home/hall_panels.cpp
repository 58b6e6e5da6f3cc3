#include "features/home/hall_panels.h"

#include "core/events/copy.h"
#include "core/events/hud.h"
#include "core/events/scene.h"
#include "core/global_manager.h"
#include "core/modules.h"
#include "core/texts.h"
#include "data/model/copies/sky_dream_land_info.h"
#include "data/model/people/friend_list.h"
#include "data/static/goods/category_type.h"
#include "data/static/hero/career_type.h"
#include "engine/scene/scroll.h"
#include "features/home/building_panel.h"
#include "features/home/home_info.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/shared/vip_icon_view.h"
#include "ui/kit/windows/ui_panel_container.h"

static void goForWood() {
  constexpr int WORLD_PAGE = 1;
  if (!SkyDreamLandInfo::isOpen()) return homeTip("SceneWorldMapView.text4");
  globalManager.uiPanelContainer->close();
  modules().open(GlobalEventType::scene_showMapPanel, WORLD_PAGE);
  modules().open(GlobalEventType::copy_showRealms);
}

HomeLevelUpPanel::HomeLevelUpPanel() : PopUp("HomeLevelUp") {
  auto* next = allTemplates::homeTemplateList->getTemplate(models::homeInfo->hallLevel + 1);
  set("levelLabel", "Lv.", models::homeInfo->hallLevel);
  showCost(*this, "costCell", CategoryType::WUTONGMU, next ? next->upgradeCount : 0);
  onTap("closeBtn", [this] { dispose(); });
  onTap("getBtn", goForWood);
  onTap("upgradeBtn", [this] { upgrade(); });
}

void HomeLevelUpPanel::upgrade() {
  auto& home = *models::homeInfo;
  if (home.hallLevel >= allTemplates::homeTemplateList->getHallMaxLevel()) return homeTip("HomeLevelUpPanel.text9");
  if (!home.canUpgrade()) return homeTip("HomeLevelUpPanel.text1");
  home.upgradeAsked = true;
  HomeMessageSender::sendHomeUpgrade();
  dispose();
}

HomeFriendListPanel::HomeFriendListPanel(std::vector<int64_t> friends)
    : PopUp("HelpWaterPanel"), rows_(at<ListView>("friendList"), [this](int64_t id) { return makeRow(id); }) {
  std::set<int64_t> seen;
  std::erase_if(friends, [&](int64_t id) { return !models::friendList->isFriend(id) || !seen.insert(id).second; });
  rows_.show(std::move(friends));
  set("waterAllBtn", texts("FarmPanel.text3"));
  onTap("closeBtn", [this] { dispose(); });
  onTap("waterAllBtn", [this] { waterAll(); });
}

Ref<Widget> HomeFriendListPanel::makeRow(int64_t userId) {
  auto row = make<View>("homeFriendItem");
  if (auto known = models::friendList->getPlayer(userId)) {
    auto& player = *known->info;
    row->frame("headIcon", CareerType::getHeadPath(player.career));
    row->set("nameLabel", player.nick);
    row->set("levelLabel", "Lv.", player.level > 0 ? std::to_string(player.level) : "??");
    if (player.vipLevel > 0) row->set("vipLabel", "VIP", player.vipLevel);
  }
  row->set("thirstLabel", texts("HomeFriendListItem.text1"));
  row->onTap("visitBtn", [this, userId] {
    HomeMessageSender::sendGetFriendHomeInfo(userId);
    dispose();
  });
  return row;
}

void HomeFriendListPanel::waterAll() {
  int left = HomeInfo::MOST_HELPS - models::homeInfo->helpOthersCount;
  if (left <= 0) return homeTip("HomePanel.text12");
  HomeOwners friends{rows_.ids()};
  friends.userIds.resize(std::min(friends.userIds.size(), static_cast<size_t>(left)));
  HomeMessageSender::luckTreeWaterAll(friends);
  dispose();
}
