#include "guide/popup_triggers.h"

#include <algorithm>

#include "core/events/activity.h"
#include "core/events/companion.h"
#include "core/events/goods.h"
#include "core/events/home.h"
#include "core/events/hud.h"
#include "core/events/modules.h"
#include "core/events/rank.h"
#include "core/events/social.h"
#include "core/events/tutorial.h"
#include "core/events/welfare.h"
#include "core/global_manager.h"
#include "core/modules.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/trigger_type.h"
#include "core/triggers.h"
#include "data/model/child/child_info.h"
#include "data/model/hero/outfit_info.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/people/oath_info.h"
#include "data/model/server_clock.h"
#include "data/model/welfare/consumen_gift_info.h"
#include "data/model/welfare/zhuan_pan_info.h"
#include "data/static/hero/career_type.h"
#include "data/static/hero/new_module_level_config.h"
#include "engine/base/log.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/panel_tab.h"

using namespace GlobalEventType;
using namespace NewModuleLevelConfig;
using namespace PanelTab;
namespace Do = TriggerEventType;

namespace {

// What a trigger opens: a page of a tab, or the shop. Afterwards the event `then` is dispatched, which opens something within that window.
// Without a tab or shop, `then` opens a window by itself.
struct Popup {
  int action;
  int level = 0;  // hero level from which it can be opened
  int tab = 0, page = 0;
  int shop = -1;  // page of the shop; -1 = not the shop
  EventType<> then{0};
  struct {
    int kind = 0, stage = 0;
    std::string_view refusal;
  } companion = {};  // the companion that the player must have, and its lowest stage
  struct {
    int level = 0;
    std::string_view refusal;
  } child = {};
};

// Windows that open only while their event runs.
struct EventGate {
  int action;
  bool (*runs)();
  std::string_view refusal = "HuaXingPanel.text2";  // "" = no message is shown
  bool beforeLevel = false;                         // the event is checked before the hero's level
};

template <bool ConsumenGiftState::* FLAG>
bool eventRuns() {
  return models::consumenGiftInfo.get()->*FLAG;
}

const EventGate EVENT_GATES[] = {
    {Do::openConsumenGiftPanel, eventRuns<&ConsumenGiftState::isShow>},
    {Do::openZhuanXiangPanel, eventRuns<&ConsumenGiftState::chargeIsShow>},
    {Do::openFlowerRankPanel, eventRuns<&ConsumenGiftState::flowerIsShow>},
    {Do::openCrossRechargePanel, eventRuns<&ConsumenGiftState::crossRechargeIsShow>},
    {Do::yanhuaPanle, eventRuns<&ConsumenGiftState::yanhuaIsShow>},
    {Do::washGoldPanel, eventRuns<&ConsumenGiftState::washGold>, "PopupTriggerHandler.text9"},
    {Do::redBag, [] { return models::consumenGiftInfo->redBagEndTime > serverSeconds(); }, "PopupTriggerHandler.text9"},
    {Do::newServerGift, eventRuns<&ConsumenGiftState::newServerGift>, ""},
    {Do::zhuanpan3Panel, [] { return models::zhuanPanInfo->isYuanbaoShow; }, "HuaXingPanel.text2", true},
};

bool refusedForItsEvent(int action, bool hasLevel) {
  const EventGate* gate = std::ranges::find(EVENT_GATES, action, &EventGate::action);
  if (gate == std::end(EVENT_GATES) || gate->runs() || (!hasLevel && !gate->beforeLevel)) return false;
  if (!gate->refusal.empty()) notice().tip(texts(gate->refusal));
  return true;
}

const Popup POPUPS[] = {
    {.action = Do::npcStore, .shop = 0},
    {.action = Do::shopPanel, .level = shopLevel, .shop = 1},
    {.action = Do::lijin, .shop = 2},
    {.action = Do::openShenMiShopPanel, .level = shenMiShopLevel, .shop = 9},
    {.action = Do::openVipScoreMallPanel, .level = shenMiShopLevel, .shop = 10},

    {.action = Do::furnaceStrength, .level = strengthLevel, .tab = furnaceStrength},
    {.action = Do::furnaceBaoshi, .level = baoshiLevel, .tab = furnaceStrength, .page = 2},
    {.action = Do::wuhun, .level = wuhunLevel, .tab = furnaceStrength, .page = 3},
    {.action = Do::furnaceAdvance, .level = advancedLevel, .tab = furnaceStrength, .page = 4},
    {.action = Do::openChildEquipStrength, .tab = furnaceStrength, .page = 5, .child = {25, "popup.childEquipStrength"}},
    {.action = Do::openChildLingshi, .tab = furnaceStrength, .page = 7, .child = {25, "popup.childLingshi"}},

    {.action = Do::openAttributePanel, .tab = property},
    {.action = Do::skillPanel, .tab = skill},
    {.action = Do::lingmai, .tab = PanelTab::lingmai},
    {.action = Do::petPanel, .tab = pet, .companion = {1, 1, "PanelTabGroupType.text42"}},
    {.action = Do::riderPanel, .tab = rider, .companion = {2, 1, "PopupTriggerHandler.text2"}},
    {.action = Do::openPetHuaXingPanel, .tab = pet, .then = openRiderHuaXingPanel, .companion = {1, 1, "PanelTabGroupType.text42"}},
    {.action = Do::openHuaXingPanel, .tab = rider, .then = openRiderHuaXingPanel, .companion = {2, 1, "PopupTriggerHandler.text2"}},
    {.action = Do::godPanel, .tab = god, .companion = {4, 1, "PanelTabGroupType.text43"}},
    {.action = Do::wingPanel, .tab = wing, .companion = {3, 1, "PopupTriggerHandler.text4"}},
    {.action = Do::openWingHuaXingPanel, .tab = wing, .then = openRiderHuaXingPanel, .companion = {3, 1, "PopupTriggerHandler.text4"}},
    {.action = Do::spritePanel, .tab = sprite, .companion = {5, 1, "PanelTabGroupType.text44"}},
    {.action = Do::fazhenPanel, .level = fazhenLevel, .tab = fazhen},
    {.action = Do::openFaZhenHuaXingPanel, .level = fazhenLevel, .tab = fazhen, .then = openRiderHuaXingPanel},
    {.action = Do::longhunPanel, .level = longhunLevel, .tab = longhun},
    {.action = Do::openRiderB, .level = riderPetLevel, .tab = riderTalent, .companion = {2, 4, "PopupTriggerHandler.text6"}},
    {.action = Do::openPetTanlentPanel, .level = riderPetLevel, .tab = petTanlent, .companion = {1, 4, "PopupTriggerHandler.text7"}},
    {.action = Do::openWingRunePanel, .tab = wingTalent, .companion = {3, 4, "PopupTriggerHandler.text11"}},
    {.action = Do::fabaoPanel, .level = fabaoLevel, .tab = fabao},
    {.action = Do::boxPanel, .level = boxLevel, .tab = box},
    {.action = Do::child, .level = NewModuleLevelConfig::child, .tab = PanelTab::child},
    {.action = Do::openChildFashion, .level = NewModuleLevelConfig::child, .tab = childFashion, .child = {1, "PopupTriggerHandler.text12"}},
    {.action = Do::openChildfazhen, .level = NewModuleLevelConfig::child, .tab = childFazhen, .child = {1, "PopupTriggerHandler.text12"}},

    {.action = Do::zhenyaoTaskPanel, .tab = PanelTab::activity},
    {.action = Do::clubTaskPanel, .tab = PanelTab::activity},  // its default page also lists the guild tasks
    {.action = Do::openDaily, .level = dailyLevel, .tab = PanelTab::activity},
    {.action = Do::openStrongPanel, .level = dailyLevel, .tab = PanelTab::activity, .page = 1},
    {.action = Do::tryCopyDujiePanel, .level = dujieLevel, .tab = dailyCopy},
    {.action = Do::tryCopyMiJingPanel, .level = mijingLevel, .tab = dailyCopy},
    {.action = Do::expeditionPanel, .level = expeditionLevel, .tab = dailyCopy},
    {.action = Do::tryCopyXiangMoPanel, .level = xiangmoLevel, .tab = dailyCopy, .page = 2},
    {.action = Do::tryCopyLianYuPanel, .level = lianyuLevel, .tab = dailyCopy, .page = 3},
    {.action = Do::materialPanel, .level = materialLevel, .tab = dailyCopy, .page = 4},
    {.action = Do::defencedPanel, .level = defenedLevel, .tab = dailyCopy, .page = 5},
    {.action = Do::tryCopyMineSweepPanel, .level = mineSweeperLevel, .tab = dailyCopy, .page = 6},
    {.action = Do::openFindTreasurePanel, .level = findTreasureLevel, .tab = findTreasure},
    {.action = Do::activity, .tab = matter},
    {.action = Do::matterPanel, .level = matterLevel, .tab = matter},

    {.action = Do::arena, .level = warLevel, .tab = PanelTab::arena},
    {.action = Do::arena2, .level = zhanXianLevel, .tab = PanelTab::arena2},
    {.action = Do::starcraftPanel, .level = starcraftLevel, .tab = starcraft},
    {.action = Do::openChaosPanel, .level = chaosLevel, .tab = chaos},
    {.action = Do::shenRankPanel, .level = warLevel, .tab = shenbang},
    {.action = Do::moRankPanel, .level = warLevel, .tab = mobang},
    {.action = Do::worldBossPanel, .level = worldBossLevel, .tab = worldBoss},
    {.action = Do::jingyinBossPanel, .level = worldBossLevel, .tab = jingYingBoss},
    {.action = Do::openVipBossPanel, .level = worldBossVipLevel, .tab = worldBossVip},

    {.action = Do::clubList, .level = clubLevel, .tab = leagueList},
    {.action = Do::clubPanel, .level = clubLevel, .tab = league},
    {.action = Do::xinfa, .level = clubLevel, .tab = league, .page = 3},
    {.action = Do::clubBoss, .level = clubLevel, .tab = league, .page = 4},

    {.action = Do::openLirevanPanel, .level = lirevanLevel, .tab = lirevan},
    {.action = Do::openTaoYuanPanel, .level = oathLevel, .tab = oath, .then = showTaoYuanPanel},
    {.action = Do::homePanel, .level = NewModuleLevelConfig::home, .tab = PanelTab::home},
    {.action = Do::farmPanel, .level = NewModuleLevelConfig::home, .tab = PanelTab::home, .then = farm_openFarmPanel},
    {.action = Do::tieJiangPanel, .level = NewModuleLevelConfig::home, .tab = PanelTab::home, .then = openTieJiangPanel},
    {.action = Do::tryCopyDemonPanel, .tab = PanelTab::home, .then = openDemonPanel},

    {.action = Do::qiandao, .tab = welfare},
    {.action = Do::openBuyExpPanel, .level = welfareExpExchangeLevel, .tab = welfare, .page = 7},
    {.action = Do::openNeedExchange, .level = openLevel, .tab = PanelTab::open, .page = 16},
    {.action = Do::openParticularSale, .level = openLevel, .tab = PanelTab::open, .page = 25},
    {.action = Do::openGrowUpPlanPanel, .level = openLevel, .tab = PanelTab::open, .page = 27},
    {.action = Do::redBag, .level = openLevel, .tab = PanelTab::open, .page = 29},
    {.action = Do::yuanbaoPanel, .level = yuanbaoPanelLevel, .tab = zhuanpan3},
    {.action = Do::zhuanpan3Panel, .level = zhuanpanLevel, .tab = zhuanpan3},
    {.action = Do::openConsumenGiftPanel, .level = consumenGiftLevel, .tab = consumenGift},
    {.action = Do::openCrossRechargePanel, .level = cressRechargeRankLevel, .tab = rankCrossRecharge},
    {.action = Do::combinedZhuanpanPanel, .level = combinedActiveLevel, .tab = combinedActive, .page = 2},
    {.action = Do::operateActive, .tab = PanelTab::operateActive, .page = 1},
    {.action = Do::magpieActive, .tab = PanelTab::operateActive, .page = 10},
    {.action = Do::magpieActive2, .tab = PanelTab::operateActive, .page = 12},
    {.action = Do::springActivityOne, .tab = PanelTab::operateActive, .page = 19},
    {.action = Do::springActivityTwo, .tab = PanelTab::operateActive, .page = 20},

    {.action = Do::charge, .then = scene_showPayPanel},
    {.action = Do::openRechargePanel, .then = scene_showPayPanel},
    {.action = Do::firstPanel, .then = online_firstPanel},
    {.action = Do::openVip15Panel, .then = scene_showVipPanel},
    {.action = Do::openRedBagPanel, .then = scene_showRedBag},
    {.action = Do::washGoldPanel, .level = 20, .then = scene_showWashGoldPanel},
    {.action = Do::newServerGift, .level = NewModuleLevelConfig::newServerGift, .then = scene_show_newServerGift},
    {.action = Do::openZhuanXiangPanel, .then = scene_showZhuanXiangWelfarePanel},
    {.action = Do::openFlowerRankPanel, .level = lirevanLevel, .then = scene_showFlowerRankPanel},
    {.action = Do::openSendFlowerPanel, .level = lirevanLevel, .then = scene_showFlowerRankPanel},
    {.action = Do::yanhuaPanle, .level = lirevanLevel, .then = scene_showYanhuaRankPanel},
};

}  // namespace

static void openCostumes() {
  modules().open(scene_showFashionPanel, Ref<FashionInfo>(models::fashionInfo.get()), CareerType::getCareer(selfInfo().career),
                 selfInfo().userId);
}

static void openFootPrints() {
  openPage(bag);
  modules().open(scene_showFootPrintPanel, Ref<FootPrintInfo>(models::footPrintInfo.get()), selfInfo().userId);
}

static void show(const Popup& popup, const TriggerInfo& trigger) {
  if (popup.shop >= 0) {
    int wanted = popup.action == Do::shopPanel ? static_cast<int>(trigger.param(1)) : 0;
    modules().open(ModuleType::shop, wanted > 0 ? wanted : popup.shop);
  } else if (popup.tab) {
    openPage(popup.tab, popup.page);
  }
  bool alone = popup.shop < 0 && !popup.tab;
  if (popup.then.number) alone ? modules().open(popup.then) : bus().dispatch(popup.then);
  if (popup.tab == matter && trigger.param(1) > 0) bus().dispatch(scene_selectMatterItem, static_cast<int>(trigger.param(1)));
  if (popup.action == Do::openVip15Panel) bus().dispatch(scene_vipPanelSetValue, 15);
}

void openPopup(const TriggerInfo& trigger) {
  if (trigger.actionType == Do::panelFlyToNpc) return bus().dispatch(tutorial_trigger, trigger);
  if (trigger.actionType == Do::fashionPanel) return openCostumes();
  if (trigger.actionType == Do::openFootPrintPanel) return globalManager.uiPanelContainer->leaveFor(openFootPrints);
  if (trigger.actionType == Do::openWorldMapPanel) return modules().open(scene_showMapPanel, 1);
  const Popup* popup = std::ranges::find(POPUPS, trigger.actionType, &Popup::action);
  if (popup == std::end(POPUPS)) return logLine(filled("弹窗部署未处理,类型：%s", trigger.actionType));
  auto& player = selfInfo();
  if (refusedForItsEvent(popup->action, player.level >= popup->level)) return;
  if (player.level < popup->level) return notice().tip(std::to_string(popup->level) + texts("PanelTabGroupType.text41"));
  auto& [kind, stage, refusal] = popup->companion;
  int reached = player.companionStages[static_cast<size_t>(kind)];
  if (popup->tab == petTanlent && reached == 0) return notice().tip(texts("PanelTabGroupType.text45"));  // the player has no pet yet
  if (reached < stage) return notice().tip(texts(refusal));
  if (models::childInfo->level < popup->child.level) return notice().tip(texts(popup->child.refusal));
  if (popup->action == Do::openTaoYuanPanel && !models::oathInfo->isSworn()) return notice().tip(texts("PopupTriggerHandler.text10"));
  if (popup->tab) globalManager.uiPanelContainer->leaveFor([popup, trigger] { show(*popup, trigger); });
  else show(*popup, trigger);
}
