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

const Group OPEN{PanelTab::open}, WHEEL{zhuanpan3}, GIFT{consumenGift}, RECHARGE_RANK{rankCrossRecharge}, COMBINED{combinedActive},
    OPERATE{operateActive};

// A window on one of its tabs and pages, or the shop; then an event, which opens something by itself or within the window.
struct Popup {
  int action;
  int level = 0;  // from which it is open
  const Group* window = nullptr;
  int tab = 0, page = 0;
  int shop = -1;  // its page
  EventType<> then{0};
  struct {
    int kind = 0, stage = 0;
    std::string_view refusal;
  } companion = {};  // that it takes
  struct {
    int level = 0;
    std::string_view refusal;
  } child = {};
};

// What opens only while its event runs.
struct EventGate {
  int action;
  bool (*runs)();
  std::string_view refusal = "HuaXingPanel.text2";  // "": nothing is said
  bool beforeLevel = false;                         // is asked before the level is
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

    {.action = Do::furnaceStrength, .level = strengthLevel, .window = &furnace},
    {.action = Do::furnaceBaoshi, .level = baoshiLevel, .window = &furnace, .page = 2},
    {.action = Do::wuhun, .level = wuhunLevel, .window = &furnace, .page = 3},
    {.action = Do::furnaceAdvance, .level = advancedLevel, .window = &furnace, .page = 4},
    {.action = Do::openChildEquipStrength, .window = &furnace, .page = 5, .child = {25, "popup.childEquipStrength"}},
    {.action = Do::openChildLingshi, .window = &furnace, .page = 7, .child = {25, "popup.childLingshi"}},

    {.action = Do::openAttributePanel, .window = &tab1, .tab = property},
    {.action = Do::skillPanel, .window = &tab1, .tab = skill},
    {.action = Do::lingmai, .window = &tab1, .tab = PanelTab::lingmai},
    {.action = Do::petPanel, .window = &tab4, .tab = pet, .companion = {1, 1, "PanelTabGroupType.text42"}},
    {.action = Do::riderPanel, .window = &tab4, .tab = rider, .companion = {2, 1, "PopupTriggerHandler.text2"}},
    {.action = Do::openPetHuaXingPanel,
     .window = &tab4,
     .tab = pet,
     .then = openRiderHuaXingPanel,
     .companion = {1, 1, "PanelTabGroupType.text42"}},
    {.action = Do::openHuaXingPanel,
     .window = &tab4,
     .tab = rider,
     .then = openRiderHuaXingPanel,
     .companion = {2, 1, "PopupTriggerHandler.text2"}},
    {.action = Do::godPanel, .window = &tab2, .tab = god, .companion = {4, 1, "PanelTabGroupType.text43"}},
    {.action = Do::wingPanel, .window = &tab2, .tab = wing, .companion = {3, 1, "PopupTriggerHandler.text4"}},
    {.action = Do::openWingHuaXingPanel,
     .window = &tab2,
     .tab = wing,
     .then = openRiderHuaXingPanel,
     .companion = {3, 1, "PopupTriggerHandler.text4"}},
    {.action = Do::spritePanel, .window = &tab2, .tab = sprite, .companion = {5, 1, "PanelTabGroupType.text44"}},
    {.action = Do::fazhenPanel, .level = fazhenLevel, .window = &tab2, .tab = fazhen},
    {.action = Do::openFaZhenHuaXingPanel, .level = fazhenLevel, .window = &tab2, .tab = fazhen, .then = openRiderHuaXingPanel},
    {.action = Do::longhunPanel, .level = longhunLevel, .window = &tab2, .tab = longhun},
    {.action = Do::openRiderB,
     .level = riderPetLevel,
     .window = &tab7,
     .tab = riderTalent,
     .companion = {2, 4, "PopupTriggerHandler.text6"}},
    {.action = Do::openPetTanlentPanel,
     .level = riderPetLevel,
     .window = &tab7,
     .tab = petTanlent,
     .companion = {1, 4, "PopupTriggerHandler.text7"}},
    {.action = Do::openWingRunePanel, .window = &tab8, .tab = wingTalent, .companion = {3, 4, "PopupTriggerHandler.text11"}},
    {.action = Do::fabaoPanel, .level = fabaoLevel, .window = &tab6},
    {.action = Do::boxPanel, .level = boxLevel, .window = &tabBox},
    {.action = Do::child, .level = NewModuleLevelConfig::child, .window = &tab3, .tab = PanelTab::child},
    {.action = Do::openChildFashion,
     .level = NewModuleLevelConfig::child,
     .window = &childHuaxing,
     .child = {1, "PopupTriggerHandler.text12"}},
    {.action = Do::openChildfazhen,
     .level = NewModuleLevelConfig::child,
     .window = &childHuaxing,
     .tab = childFazhen,
     .child = {1, "PopupTriggerHandler.text12"}},

    {.action = Do::zhenyaoTaskPanel, .window = &tabDaily},
    {.action = Do::clubTaskPanel, .window = &tabDaily},  // its default page lists the guild tasks too
    {.action = Do::openDaily, .level = dailyLevel, .window = &tabDaily},
    {.action = Do::openStrongPanel, .level = dailyLevel, .window = &tabDaily, .tab = PanelTab::activity, .page = 1},
    {.action = Do::tryCopyDujiePanel, .level = dujieLevel, .window = &tabDaily, .tab = dailyCopy},
    {.action = Do::tryCopyMiJingPanel, .level = mijingLevel, .window = &tabDaily, .tab = dailyCopy},
    {.action = Do::expeditionPanel, .level = expeditionLevel, .window = &tabDaily, .tab = dailyCopy},
    {.action = Do::tryCopyXiangMoPanel, .level = xiangmoLevel, .window = &tabDaily, .tab = dailyCopy, .page = 2},
    {.action = Do::tryCopyLianYuPanel, .level = lianyuLevel, .window = &tabDaily, .tab = dailyCopy, .page = 3},
    {.action = Do::materialPanel, .level = materialLevel, .window = &tabDaily, .tab = dailyCopy, .page = 4},
    {.action = Do::defencedPanel, .level = defenedLevel, .window = &tabDaily, .tab = dailyCopy, .page = 5},
    {.action = Do::tryCopyMineSweepPanel, .level = mineSweeperLevel, .window = &tabDaily, .tab = dailyCopy, .page = 6},
    {.action = Do::openFindTreasurePanel, .level = findTreasureLevel, .window = &tabDaily, .tab = findTreasure},
    {.action = Do::activity, .window = &tabDaily, .tab = matter},
    {.action = Do::matterPanel, .level = matterLevel, .window = &tabDaily, .tab = matter},

    {.action = Do::arena, .level = warLevel, .window = &arenaTab},
    {.action = Do::arena2, .level = zhanXianLevel, .window = &arenaTab, .tab = PanelTab::arena2},
    {.action = Do::starcraftPanel, .level = starcraftLevel, .window = &arenaTab, .tab = starcraft},
    {.action = Do::openChaosPanel, .level = chaosLevel, .window = &arenaTab, .tab = chaos},
    {.action = Do::shenRankPanel, .level = warLevel, .window = &drevoTab, .tab = shenbang},
    {.action = Do::moRankPanel, .level = warLevel, .window = &drevoTab, .tab = mobang},
    {.action = Do::worldBossPanel, .level = worldBossLevel, .window = &worldBossTab},
    {.action = Do::jingyinBossPanel, .level = worldBossLevel, .window = &worldBossTab, .tab = jingYingBoss},
    {.action = Do::openVipBossPanel, .level = worldBossVipLevel, .window = &worldBossTab, .tab = worldBossVip},

    {.action = Do::clubList, .level = clubLevel, .window = &leagueListTab},
    {.action = Do::clubPanel, .level = clubLevel, .window = &leagueTab},
    {.action = Do::xinfa, .level = clubLevel, .window = &leagueTab, .page = 3},
    {.action = Do::clubBoss, .level = clubLevel, .window = &leagueTab, .page = 4},

    {.action = Do::openLirevanPanel, .level = lirevanLevel, .window = &tab3, .tab = lirevan},
    {.action = Do::openTaoYuanPanel, .level = oathLevel, .window = &tab3, .tab = oath, .then = showTaoYuanPanel},
    {.action = Do::homePanel, .level = NewModuleLevelConfig::home, .window = &tab3, .tab = PanelTab::home},
    {.action = Do::farmPanel, .level = NewModuleLevelConfig::home, .window = &tab3, .tab = PanelTab::home, .then = farm_openFarmPanel},
    {.action = Do::tieJiangPanel, .level = NewModuleLevelConfig::home, .window = &tab3, .tab = PanelTab::home, .then = openTieJiangPanel},
    {.action = Do::tryCopyDemonPanel, .window = &tab3, .tab = PanelTab::home, .then = openDemonPanel},

    {.action = Do::qiandao, .window = &welfareTab},
    {.action = Do::openBuyExpPanel, .level = welfareExpExchangeLevel, .window = &welfareTab, .page = 7},
    {.action = Do::openNeedExchange, .level = openLevel, .window = &OPEN, .page = 16},
    {.action = Do::openParticularSale, .level = openLevel, .window = &OPEN, .page = 25},
    {.action = Do::openGrowUpPlanPanel, .level = openLevel, .window = &OPEN, .page = 27},
    {.action = Do::redBag, .level = openLevel, .window = &OPEN, .page = 29},
    {.action = Do::yuanbaoPanel, .level = yuanbaoPanelLevel, .window = &WHEEL},
    {.action = Do::zhuanpan3Panel, .level = zhuanpanLevel, .window = &WHEEL},
    {.action = Do::openConsumenGiftPanel, .level = consumenGiftLevel, .window = &GIFT},
    {.action = Do::openCrossRechargePanel, .level = cressRechargeRankLevel, .window = &RECHARGE_RANK},
    {.action = Do::combinedZhuanpanPanel, .level = combinedActiveLevel, .window = &COMBINED, .page = 2},
    {.action = Do::operateActive, .window = &OPERATE, .page = 1},
    {.action = Do::magpieActive, .window = &OPERATE, .page = 10},
    {.action = Do::magpieActive2, .window = &OPERATE, .page = 12},
    {.action = Do::springActivityOne, .window = &OPERATE, .page = 19},
    {.action = Do::springActivityTwo, .window = &OPERATE, .page = 20},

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
  openWindow(tab1, bag);
  modules().open(scene_showFootPrintPanel, Ref<FootPrintInfo>(models::footPrintInfo.get()), selfInfo().userId);
}

static void show(const Popup& popup, const TriggerInfo& trigger) {
  if (popup.shop >= 0) {
    int wanted = popup.action == Do::shopPanel ? static_cast<int>(trigger.param(1)) : 0;
    modules().open(ModuleType::shop, wanted > 0 ? wanted : popup.shop);
  } else if (popup.window) {
    bool joins = popup.window == &leagueTab && selfInfo().uniteId == 0;  // who has no guild looks for one
    openWindow(joins ? leagueListTab : *popup.window, joins ? 0 : popup.tab, joins ? 0 : popup.page);
  }
  bool alone = popup.shop < 0 && !popup.window;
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
  if (popup->tab == petTanlent && reached == 0) return notice().tip(texts("PanelTabGroupType.text45"));  // no pet fights
  if (reached < stage) return notice().tip(texts(refusal));
  if (models::childInfo->level < popup->child.level) return notice().tip(texts(popup->child.refusal));
  if (popup->action == Do::openTaoYuanPanel && !models::oathInfo->isSworn()) return notice().tip(texts("PopupTriggerHandler.text10"));
  if (popup->window) globalManager.uiPanelContainer->leaveFor([popup, trigger] { show(*popup, trigger); });
  else show(*popup, trigger);
}
