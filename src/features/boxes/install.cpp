/*
 * Connects the treasure boxes to their panel, to the server and to the red dot. A BOX_UPDATE
 * message refills models::boxInfo, which boxRedDot then reads together with the bag. A BOX_AWARD
 * message goes to showFirstAward, which turns one item of the award into an event on the global
 * bus.
 */
#include "features/boxes/install.h"

#include "core/events/boxes.h"
#include "core/events/goods.h"
#include "core/game.h"
#include "data/model/goods/goods_info_list.h"
#include "data/static/hero/new_module_level_config.h"
#include "features/boxes/box_info.h"
#include "features/boxes/box_panel.h"
#include "guide/red_dots/player_info_tester.h"
#include "ui/kit/windows/panel_slot.h"
#include "ui/panel_tab.h"

namespace {
void showFirstAward(const BoxAward& award) {
  // The extras go behind the regular items, so they matter only if there are none: with no items,
  // extraA.count 0 and extraB.count 2, extraB is announced.
  auto items = award.items;
  for (auto& extra : {award.extraA, award.extraB})
    if (extra.count > 0) items.push_back(extra);
  if (items.empty()) return;
  auto goods = make<GoodsInfo>(items[0].templateId);
  goods->count = items[0].count;
  goods->strengthLevel = items[0].strengthLevel;
  goods->stage = items[0].stage;
  bus().dispatch(GlobalEventType::box_award, goods);
}

// Looks for the first slot in which the player can do something: 1 = put a stored box into it, 2 = open its box, 0 = there is no such slot.
int boxRedDot() {
  for (int slotNumber = 1; slotNumber <= BoxItemInfo::SLOTS; ++slotNumber) {
    bool isFilled = models::boxInfo->getInfo(slotNumber) != nullptr;
    if (!isFilled && models::goodsInfoList->hasBox()) return 1;
    if (isFilled && models::boxInfo->getSecondsLeft(slotNumber) == 0) return 2;
  }
  return 0;
}
}  // namespace

void installBoxes(Game& game) {
  game.install<PanelSlot<BoxPanel>>(GlobalEventType::box_showPanel, inTab(PanelTab::box));
  serverSocket().on(MessageType::BOX_UPDATE, [](auto& update) { models::boxInfo->init(update); });
  serverSocket().on(MessageType::BOX_AWARD, showFirstAward);
  // A box can become ready merely because time passes, so the dot is also checked every half
  // minute.
  playerInfoTester()
      .add({.type = PopType::box, .level = NewModuleLevelConfig::boxLevel, .count = boxRedDot})
      .on(*models::boxInfo, GlobalEventType::playerInfo_boxInfo)
      .on(*models::goodsInfoList, GlobalEventType::playerInfo_boxUpdate)
      .at(Moment::everyHalfMinute);
}
