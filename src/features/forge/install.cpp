/*
 * Connects the forge to the rest of the game: its window, the server's answers and the red dots.
 * Answers about equipment become events on the bus, while those about gems and the martial soul
 * update their models.
 */
#include "features/forge/install.h"

#include "core/events/forge.h"
#include "core/events/modules.h"
#include "core/game.h"
#include "core/notice.h"
#include "core/texts.h"
#include "data/model/goods/baoshi_info.h"
#include "data/static/hero/new_module_level_config.h"
#include "features/forge/forge_rules.h"
#include "features/forge/furnace_panel.h"
#include "features/forge/wuhun_info.h"
#include "guide/red_dots/player_info_tester.h"
#include "protocol/forge.h"
#include "protocol/gems.h"
#include "ui/kit/windows/panel_slot.h"
#include "ui/panel_tab.h"

namespace {
void registerForgeMessages() {
  auto& server = serverSocket();
  server.on(MessageType::GOODS_STRENGTH, [](auto& result) {
    // A failed attempt is announced too, under a different event, and both carry the id of the
    // piece.
    bus().dispatch(result.success ? GlobalEventType::furnace_strength : GlobalEventType::furnace_luck, result.goodsId);
  });
  server.on(MessageType::GOODS_UP_STAGE, [](auto& result) {
    // The player is told either outcome, but only success sends an event, so listeners hear
    // nothing of a failed stage upgrade.
    notice().showTip(texts(result.success ? "FurnaceMessageReceiver.text1" : "FurnaceMessageReceiver.text2"));
    if (result.success) bus().dispatch(GlobalEventType::furnace_stage, result.goodsId);
  });
  server.on(MessageType::BAOSHI_UPGRADE, [](auto& record) { models::baoshiInfo->upgrade(record); });
  server.on(MessageType::BAOSHI_LIST, [](auto& list) { models::baoshiInfo->updateAll(list); });
  server.on(MessageType::WUHUN_INFO, [](auto& soul) { models::wuhunInfo->updateInfo(soul); });
}

void addForgeRedDots() {
  using namespace NewModuleLevelConfig;
  auto& checks = playerInfoTester();
  // The tab's dot follows the weakest piece and the reminder the strongest, so one can appear
  // without the other. Gems use a single check for both.
  checks.add({.type = PopType::strength, .level = strengthLevel, .count = canStrengthenWeakest}).at(Moment::bag);
  checks.add({.level = strengthLevel, .reminder = Reminder::forge, .count = canStrengthenStrongest}).at(Moment::bag);
  checks.add({.type = PopType::baoshi, .level = baoshiLevel, .reminder = Reminder::forge, .count = canUpgradeAnyGem}).at(Moment::bag);
}
}  // namespace

void installForge(Game& game) {
  game.install<PanelSlot<FurnacePanel>>(ModuleType::furnace, inTab(PanelTab::furnaceStrength));
  registerForgeMessages();
  addForgeRedDots();
}
