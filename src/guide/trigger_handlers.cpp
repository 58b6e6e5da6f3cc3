/*
 * Carries out triggers, with one handler for each event type registered at the end. A handler
 * picks the action by actionType and reads numbered parameters whose meaning depends on that
 * action. It then dispatches a bus event, sends a message to the server or calls the UI directly.
 * Action types that a handler does not list are ignored. Walks that must wait for the end of a
 * dungeon are stored in selfInfo().outCopyTrigger instead of being started.
 */
#include "guide/trigger_handlers.h"

#include "core/events/copies.h"
#include "core/events/guide.h"
#include "core/events/guild_war.h"
#include "core/events/scene.h"
#include "core/events/trigger.h"
#include "core/events/tutorial.h"
#include "core/global_manager.h"
#include "core/trigger_type.h"
#include "core/triggers.h"
#include "data/model/goods/purse.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/goods/goods_template.h"
#include "data/static/goods/shop_template.h"
#include "data/static/world/map_template.h"
#include "guide/popup_triggers.h"
#include "protocol/items.h"
#include "protocol/shop.h"
#include "protocol/tasks.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/menus/close_main_menu.h"
#include "ui/menus/player_menu.h"
#include "ui/rules/goods_info_tester.h"
#include "ui/tips/tips_manager.h"

using namespace GlobalEventType;
using namespace TriggerEventType;

namespace {

// Narrows the parameter to int. Where the full value matters, as for the user id in showMenu(),
// param() is read directly.
int id(const TriggerInfo& trigger, int number = 1) { return static_cast<int>(trigger.param(number)); }
// The coordinates start at parameter 2, because parameter 1 holds the map id in the actions that
// use a point.
Point point(const TriggerInfo& trigger) { return {static_cast<float>(trigger.param(2)), static_cast<float>(trigger.param(3))}; }

// Both stop events go out before the walk event, so a listener that halts the hero acts before the
// new walk is requested, not after it.
template <class Goal>
void startWalk(BusEvent<Goal> walkEvent, Goal goal) {
  bus().dispatch(scene_stopAfk);
  bus().dispatch(scene_stopJump);
  bus().dispatch(walkEvent, goal);
}

void handleWalk(const TriggerInfo& trigger) {
  // This test must come before the dungeon test below, which would drop the trigger. The stored
  // copy becomes a plain walkToNpc; with its old action type, handling it later would only store
  // it once more.
  if (trigger.actionType == outCopyWalkToNpc) {
    auto walkAfterCopy = trigger;
    walkAfterCopy.actionType = walkToNpc;
    walkAfterCopy.group = 0;
    return selfInfo().outCopyTrigger.push_back(walkAfterCopy);
  }
  if (isInCopy()) return;  // a hero cannot walk out of a dungeon
  switch (trigger.actionType) {
    case walkToPoint: return startWalk(trigger_walkToPoint, MapPlace{id(trigger), point(trigger)});
    case walkToNpc: return startWalk(trigger_walkToNpc, id(trigger));
    case walkToMonster: return startWalk(trigger_walkToMonster, id(trigger));
    case walkToCollect: return startWalk(trigger_walkToCollect, id(trigger));
    default: return;
  }
}

// Unlike walking, flying is not refused here while the hero is in a dungeon. A point needs a map
// and coordinates, a map jump only the map id.
void handleFly(const TriggerInfo& trigger) {
  if (trigger.actionType == flyToPoint) bus().dispatch(trigger_flyToPoint, {id(trigger), point(trigger)});
  if (trigger.actionType == flyToMap) bus().dispatch(trigger_jumpToMap, id(trigger));
}

// Buys one item from the forge's shop, in the currency of `price`.
void buyItem(int templateId, Price price) {
  // Copper selects the copper offer below, and every other pay type the gold one. The purse is
  // asked only about copper and gold prices.
  bool inCopper = price.payType == PayType::COPPER;
  if ((inCopper || price.payType == PayType::GOLD) && !purse::check(price)) return;
  auto offers = allTemplates::shopTemplateList->getForgeShopItems(templateId);
  auto* offer = inCopper ? offers.copper : offers.gold;
  // The shop may have no offer for this item in the chosen currency; then nothing is bought and no
  // tip appears.
  if (!offer) return;
  // An empty text means that the purchase was not refused.
  if (auto refusal = GoodsInfoTester::goodsBuy(*offer, 1); !refusal.empty()) notice().showTip(refusal);
}

void handleModuleEvent(const TriggerInfo& trigger) {
  switch (trigger.actionType) {
    case enterCopy: return bus().dispatch(playerInfo_enterCopy, {id(trigger)});
    case exitCopy: return bus().dispatch(playerInfo_exitCopy);
    case acceptTask: return CommonMessageAdder::sendAcceptTask(id(trigger));
    case submitTask: return CommonMessageAdder::sendSubmitTask(id(trigger));
    case sceneWord: return globalManager.tipsManager->sceneWordTip.show(std::to_string(trigger.param(1)));
    case closePanel:
      closeMainMenu();
      bus().dispatch(scene_closeOtherPanel);
      return globalManager.uiPanelContainer->close();
    case moduleOpen: return bus().dispatch(scene_moduleOpen, {id(trigger), id(trigger, 4)});
    case newGuide:
    // The whole trigger is passed on, so the tutorial's listeners can tell the two actions apart
    // by actionType.
    case acceptPet: return bus().dispatch(tutorial_trigger, trigger);
    case betterEquip: return GoodsInfoTester::checkBetterEquip();
    // Parameters 1 to 3 are the goods template, the pay type and the amount of the price.
    case consignBuy: return buyItem(id(trigger), {PayType::Type{id(trigger, 2)}, trigger.param(3)});
    case leagueWarAccpet: return bus().dispatch(bangzhan_submit, id(trigger));
    default: return;
  }
}

// Fills the player only from the trigger, without asking the server. Fields not set here keep
// their defaults, so the menu cannot rely on more than the ids, VIP level, career and nick.
void showMenu(const TriggerInfo& trigger) {
  auto player = make<BasePlayerInfo>();
  player->userId = trigger.param(1);
  player->serverId = id(trigger, 2);
  player->vipLevel = id(trigger, 3);
  player->career = Career{id(trigger, 4)};
  player->nick = trigger.describe;
  ::playerMenu().show(player);
}

void handleTips(const TriggerInfo& trigger) {
  for (auto action : {taskTip, hideTaskTip, guideNpcTalk, guideNpcCopyTalk, guideRider})
    if (trigger.actionType == action) bus().dispatch(tutorial_trigger, trigger);
  if (trigger.actionType == playerMenu2) showMenu(trigger);
  // goodsTip sends a query for one particular item, whereas goodsTemplateTip below shows local
  // template data at once, or nothing if the template is unknown.
  if (trigger.actionType == goodsTip) CommonMessageAdder::goodsQuery(trigger.param(1), trigger.param(2));
  if (trigger.actionType == goodsTemplateTip)
    if (auto* goods = allTemplates::goodsTemplateList->getTemplate(trigger.param(1))) globalManager.tipsManager->showGoodsTemplate(*goods);
}

}  // namespace

void addTriggerHandlers() {
  triggers().setHandler(TriggerEventType::popup, openPopup);
  triggers().setHandler(TriggerEventType::walk, handleWalk);
  triggers().setHandler(TriggerEventType::fly, handleFly);
  triggers().setHandler(TriggerEventType::moduleEvent, handleModuleEvent);
  triggers().setHandler(TriggerEventType::tips, handleTips);
}
