/*
 * Connects the boss features to the rest of the game: pages, server messages, dungeon panels and
 * red dots. Server messages go into the models, whose events then make open panels redraw; the
 * handlers here touch no view. Requests go out some time after login and also from panels, and the
 * answers come back through the same handlers.
 */
#include "features/bosses/install.h"

#include "core/events/bosses.h"
#include "core/game.h"
#include "core/words.h"
#include "data/static/copies/copy_id.h"
#include "data/static/hero/new_module_level_config.h"
#include "features/bosses/boss_boards.h"
#include "features/bosses/boss_models.h"
#include "features/bosses/world_boss_panel.h"
#include "features/bosses/world_boss_vip_info.h"
#include "features/bosses/world_boss_vip_panel.h"
#include "guide/red_dots/player_info_tester.h"
#include "hud/copies/copy_kills_panel.h"
#include "hud/copies/copy_panels.h"
#include "ui/kit/windows/panel_slot.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/panel_tab.h"
#include "world/objects/scene_info.h"

namespace {
// Opens the two boss pages when a global event asks for them. World and elite bosses use the same
// panel class, and the flag given to open() reaches its constructor as isElite.
class BossPages : public Owner {
 public:
  BossPages() {
    bus().addEventListener(GlobalEventType::worldboss_showPanel, &BossPages::showWorld, this);
    bus().addEventListener(GlobalEventType::worldboxx_showJingYing, &BossPages::showElite, this);
  }

 private:
  void showWorld() { worldPanel_.open(false); }
  void showElite() { elitePanel_.open(true); }

  PanelSlot<WorldBossPanel> worldPanel_{inTab(PanelTab::worldBoss)}, elitePanel_{inTab(PanelTab::jingYingBoss)};
};

void registerBossMessages() {
  using namespace MessageType;
  auto& server = serverSocket();
  server.on(BOSS_UPDATE, [](auto& message) { models::worldBossList->init(message); });
  server.on(BOSS_HART_INFO, [](auto& message) { models::sceneWorldBossInfo->initWorldHeartList(message); });
  server.on(BOSS_ELITE_HART_INFO, [](auto& message) { models::sceneWorldBossInfo->initJingyinHeart(message); });
  server.on(COPY_WORLDBOSSVIP, [](auto& message) { models::worldBossVipInfo->setWorldBossVipTime(message); });
  server.on(ALLCROSSBOSS_HURT_INFO, [](auto& message) { models::copyCrossBossInfo->crossBossAllInfo(message); });
  server.on(CROSSBOSS_HURT_INFO, [](auto& message) { models::copyCrossBossInfo->crossBossInfo(message); });
}

// Builds the result page after a VIP boss from the copy's experience and all its items; its next
// page leads back to the VIP bosses.
CopyResult vipBossResult(const CopyInfoBase& copy) {
  CopyResult result{.captions = {"WorldBossVipCompletePanel.text2", "WorldBossVipCompletePanel.text3", "WorldBossVipCompletePanel.text4",
                                 Word::okWithSeconds},
                    .exp = copy.totalExp};
  result.add(copy.itemList, copy.itemList.size());
  result.openNextPage = [] { openPage(PanelTab::worldBossVip); };
  return result;
}

bool isVipBossPresent() {
  return std::ranges::any_of(CopyId::BOSSVIP, [](int id) { return models::worldBossVipInfo->getSecondsLeft(id).value_or(0) == 0; });
}

void requestBosses() {
  CommonMessageAdder::sendBossUpdate();
  CommonMessageAdder::getWorldBossVipInfo();
}
}  // namespace

void installBosses(Game& game) {
  using namespace NewModuleLevelConfig;
  game.install<BossPages>();
  game.install<PanelSlot<WorldBossVipPanel>>(GlobalEventType::worldbossVip_showVip, inTab(PanelTab::worldBossVip));
  registerBossMessages();
  // Damage and killer belong to one map. If they were not dropped with the scene, the merge would
  // mix the old map's players with the new ones.
  sceneInfo().addEventListener(GlobalEventType::scene_beforeClearData, &SceneWorldBossInfo::clearAllData, &*models::sceneWorldBossInfo);
  copyPanels().add<WorldBossFollowPanel2>(CopyPanels::WORLD_BOSS);
  copyPanels().add<WorldBossFollowPanel>(CopyPanels::ELITE_BOSS);
  copyPanels().add<CrossBossFollowView>(CopyId::CROSSBOSS);
  for (int copyId : CopyId::BOSSVIP) {
    copyPanels().add<CopyKillsPanel>(copyId, CopyKillsPanel::Options{.leaveDelayFrames = 180});
    copyPanels().onResult(copyId, vipBossResult);
  }
  // The dot is checked when new times arrive and also every half minute, because a boss can return
  // without any message: its time simply runs out.
  playerInfoTester()
      .add({.type = PopType::boss, .level = worldBossVipLevel, .count = isVipBossPresent})
      .on(*models::worldBossVipInfo, GlobalEventType::playerInfo_worldBossVipTime)
      .at(Moment::everyHalfMinute);
  // Uses the tester's schedule only to send the requests; nothing is counted here.
  playerInfoTester().at(Moment::longAfterLogin, requestBosses, worldBossLevel);
}
