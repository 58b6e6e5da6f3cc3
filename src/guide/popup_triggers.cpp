#include "guide/popup_triggers.h"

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
#include "core/words.h"
#include "data/model/child/child_info.h"
#include "data/model/hero/outfit_info.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/people/oath_info.h"
#include "data/model/server_clock.h"
#include "data/model/welfare/consumen_gift_info.h"
#include "data/model/welfare/zhuan_pan_info.h"
#include "data/static/activities/open_pages.h"
#include "data/static/activities/operate_template.h"
#include "data/static/hero/new_module_level_config.h"
#include "engine/base/find.h"
#include "engine/base/log.h"
#include "hud/copies/copy_pages.h"
#include "protocol/companion_kind.h"
#include "protocol/promotions.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/panel_tab.h"
#include "ui/window_pages.h"

using namespace GlobalEventType;
using namespace NewModuleLevelConfig;
using namespace PanelTab;
namespace Do = TriggerEventType;
namespace Kind = CompanionKind;

namespace {

// What a trigger opens: a page of a tab, or the shop. Afterwards the event `followUp` is dispatched, which opens something within that
// window. Without a tab or shop, `followUp` opens a window by itself.
struct Popup {
  int action;
  int minLevel = 0;  // of the hero
  std::optional<Id> tab;
  int page = 0;
  std::optional<int> shop;  // page of the shop
  BusEvent<> followUp{0};
  struct {  // the companion that the player must have
    CompanionKind::Kind kind = CompanionKind::none;
    int minStage = 0;
    std::string_view refusalKey;
  } companion = {};
  struct {
    int minLevel = 0;
    std::string_view refusalKey;
  } child = {};
};

// Windows that open only while their event runs.
struct EventGate {
  int action;
  bool (*isRunning)();
  std::string_view refusalKey = Word::notAvailableYet;  // "" = no message is shown
  bool isCheckedBeforeLevel = false;
};

template <bool ConsumenGiftState::* FLAG>
bool isEventRunning() {
  return models::consumenGiftInfo.get()->*FLAG;
}

const EventGate EVENT_GATES[] = {
    {Do::openConsumenGiftPanel, isEventRunning<&ConsumenGiftState::isShow>},
    {Do::openZhuanXiangPanel, isEventRunning<&ConsumenGiftState::chargeIsShow>},
    {Do::openFlowerRankPanel, isEventRunning<&ConsumenGiftState::flowerIsShow>},
    {Do::openCrossRechargePanel, isEventRunning<&ConsumenGiftState::crossRechargeIsShow>},
    {Do::yanhuaPanle, isEventRunning<&ConsumenGiftState::yanhuaIsShow>},
    {Do::washGoldPanel, isEventRunning<&ConsumenGiftState::washGold>, Word::eventNotRunning},
    {Do::redBag, [] { return models::consumenGiftInfo->redBagEndTime > serverSeconds(); }, Word::eventNotRunning},
    {Do::newServerGift, isEventRunning<&ConsumenGiftState::newServerGift>, ""},
    {Do::zhuanpan3Panel, [] { return models::zhuanPanInfo->isYuanbaoShow; }, Word::notAvailableYet, true},
};

bool refuseWithoutEvent(int action, bool hasLevel) {
  auto* gate = findBy(EVENT_GATES, action, &EventGate::action);
  if (!gate || gate->isRunning() || (!hasLevel && !gate->isCheckedBeforeLevel)) return false;
  if (!gate->refusalKey.empty()) notice().showTip(texts(gate->refusalKey));
  return true;
}

const Popup POPUPS[] = {
    {.action = Do::npcStore, .shop = ShopPage::store},
    {.action = Do::shopPanel, .minLevel = shopLevel, .shop = ShopPage::gold},
    {.action = Do::lijin, .shop = ShopPage::boundGold},
    {.action = Do::openShenMiShopPanel, .minLevel = shenMiShopLevel, .shop = ShopPage::mystical},
    {.action = Do::openVipScoreMallPanel, .minLevel = shenMiShopLevel, .shop = ShopPage::vipMall},

    {.action = Do::furnaceStrength, .minLevel = strengthLevel, .tab = furnaceStrength},
    {.action = Do::furnaceBaoshi, .minLevel = baoshiLevel, .tab = furnaceStrength, .page = ForgePage::gems},
    {.action = Do::wuhun, .minLevel = wuhunLevel, .tab = furnaceStrength, .page = ForgePage::martialSoul},
    {.action = Do::furnaceAdvance, .minLevel = advancedLevel, .tab = furnaceStrength, .page = ForgePage::advance},
    {.action = Do::openChildEquipStrength,
     .tab = furnaceStrength,
     .page = ForgePage::refineChildGear,
     .child = {25, "popup.childEquipStrength"}},
    {.action = Do::openChildLingshi, .tab = furnaceStrength, .page = ForgePage::mergeStones, .child = {25, "popup.childLingshi"}},

    {.action = Do::openAttributePanel, .tab = property},
    {.action = Do::skillPanel, .tab = skill},
    {.action = Do::lingmai, .tab = PanelTab::lingmai},
    {.action = Do::petPanel, .tab = pet, .companion = {Kind::pet, 1, Word::needsPet}},
    {.action = Do::riderPanel, .tab = rider, .companion = {Kind::rider, 1, Word::needsRider}},
    {.action = Do::openPetHuaXingPanel, .tab = pet, .followUp = openRiderHuaXingPanel, .companion = {Kind::pet, 1, Word::needsPet}},
    {.action = Do::openHuaXingPanel, .tab = rider, .followUp = openRiderHuaXingPanel, .companion = {Kind::rider, 1, Word::needsRider}},
    {.action = Do::godPanel, .tab = god, .companion = {Kind::god, 1, Word::needsGod}},
    {.action = Do::wingPanel, .tab = wing, .companion = {Kind::wing, 1, Word::needsWing}},
    {.action = Do::openWingHuaXingPanel, .tab = wing, .followUp = openRiderHuaXingPanel, .companion = {Kind::wing, 1, Word::needsWing}},
    {.action = Do::spritePanel, .tab = sprite, .companion = {Kind::sprite, 1, Word::needsSprite}},
    {.action = Do::fazhenPanel, .minLevel = fazhenLevel, .tab = fazhen},
    {.action = Do::openFaZhenHuaXingPanel, .minLevel = fazhenLevel, .tab = fazhen, .followUp = openRiderHuaXingPanel},
    {.action = Do::longhunPanel, .minLevel = longhunLevel, .tab = longhun},
    {.action = Do::openRiderB, .minLevel = riderPetLevel, .tab = riderTalent, .companion = {Kind::rider, 4, "PopupTriggerHandler.text6"}},
    {.action = Do::openPetTanlentPanel,
     .minLevel = riderPetLevel,
     .tab = petTanlent,
     .companion = {Kind::pet, 4, "PopupTriggerHandler.text7"}},
    {.action = Do::openWingRunePanel, .tab = wingTalent, .companion = {Kind::wing, 4, "PopupTriggerHandler.text11"}},
    {.action = Do::fabaoPanel, .minLevel = fabaoLevel, .tab = fabao},
    {.action = Do::boxPanel, .minLevel = boxLevel, .tab = box},
    {.action = Do::child, .minLevel = NewModuleLevelConfig::child, .tab = PanelTab::child},
    {.action = Do::openChildFashion,
     .minLevel = NewModuleLevelConfig::child,
     .tab = childFashion,
     .child = {1, "PopupTriggerHandler.text12"}},
    {.action = Do::openChildfazhen,
     .minLevel = NewModuleLevelConfig::child,
     .tab = childFazhen,
     .child = {1, "PopupTriggerHandler.text12"}},

    {.action = Do::zhenyaoTaskPanel, .tab = PanelTab::activity},
    {.action = Do::clubTaskPanel, .tab = PanelTab::activity},  // its default page also lists the guild tasks
    {.action = Do::openDaily, .minLevel = dailyLevel, .tab = PanelTab::activity},
    {.action = Do::openStrongPanel, .minLevel = dailyLevel, .tab = PanelTab::activity, .page = DailyPage::growStronger},
    {.action = Do::tryCopyDujiePanel, .minLevel = dujieLevel, .tab = dailyCopy},
    {.action = Do::tryCopyMiJingPanel, .minLevel = mijingLevel, .tab = dailyCopy},
    {.action = Do::expeditionPanel, .minLevel = expeditionLevel, .tab = dailyCopy},
    {.action = Do::tryCopyXiangMoPanel, .minLevel = xiangmoLevel, .tab = dailyCopy, .page = CopyPage::demons},
    {.action = Do::tryCopyLianYuPanel, .minLevel = lianyuLevel, .tab = dailyCopy, .page = CopyPage::purgatory},
    {.action = Do::materialPanel, .minLevel = materialLevel, .tab = dailyCopy, .page = CopyPage::material},
    {.action = Do::defencedPanel, .minLevel = defenedLevel, .tab = dailyCopy, .page = CopyPage::guard},
    {.action = Do::tryCopyMineSweepPanel, .minLevel = mineSweeperLevel, .tab = dailyCopy, .page = CopyPage::mineSweeper},
    {.action = Do::openFindTreasurePanel, .minLevel = findTreasureLevel, .tab = findTreasure},
    {.action = Do::activity, .tab = matter},
    {.action = Do::matterPanel, .minLevel = matterLevel, .tab = matter},

    {.action = Do::arena, .minLevel = warLevel, .tab = PanelTab::arena},
    {.action = Do::arena2, .minLevel = zhanXianLevel, .tab = PanelTab::arena2},
    {.action = Do::starcraftPanel, .minLevel = starcraftLevel, .tab = starcraft},
    {.action = Do::openChaosPanel, .minLevel = chaosLevel, .tab = chaos},
    {.action = Do::shenRankPanel, .minLevel = warLevel, .tab = shenbang},
    {.action = Do::moRankPanel, .minLevel = warLevel, .tab = mobang},
    {.action = Do::worldBossPanel, .minLevel = worldBossLevel, .tab = worldBoss},
    {.action = Do::jingyinBossPanel, .minLevel = worldBossLevel, .tab = jingYingBoss},
    {.action = Do::openVipBossPanel, .minLevel = worldBossVipLevel, .tab = worldBossVip},

    {.action = Do::clubList, .minLevel = clubLevel, .tab = leagueList},
    {.action = Do::clubPanel, .minLevel = clubLevel, .tab = league},
    {.action = Do::xinfa, .minLevel = clubLevel, .tab = league, .page = GuildPage::skill},
    {.action = Do::clubBoss, .minLevel = clubLevel, .tab = league, .page = GuildPage::bosses},

    {.action = Do::openLirevanPanel, .minLevel = lirevanLevel, .tab = lirevan},
    {.action = Do::openTaoYuanPanel, .minLevel = oathLevel, .tab = oath, .followUp = showTaoYuanPanel},
    {.action = Do::homePanel, .minLevel = NewModuleLevelConfig::home, .tab = PanelTab::home},
    {.action = Do::farmPanel, .minLevel = NewModuleLevelConfig::home, .tab = PanelTab::home, .followUp = farm_openFarmPanel},
    {.action = Do::tieJiangPanel, .minLevel = NewModuleLevelConfig::home, .tab = PanelTab::home, .followUp = openTieJiangPanel},
    {.action = Do::tryCopyDemonPanel, .tab = PanelTab::home, .followUp = openDemonPanel},

    {.action = Do::qiandao, .tab = welfare},
    {.action = Do::openBuyExpPanel, .minLevel = welfareExpExchangeLevel, .tab = welfare, .page = WelfarePage::experience},
    {.action = Do::openNeedExchange, .minLevel = openLevel, .tab = PanelTab::open, .page = OpenPageType::exchange},
    {.action = Do::openParticularSale, .minLevel = openLevel, .tab = PanelTab::open, .page = OpenPageType::specialSale},
    {.action = Do::openGrowUpPlanPanel, .minLevel = openLevel, .tab = PanelTab::open, .page = OpenPageType::growthPlan},
    {.action = Do::redBag, .minLevel = openLevel, .tab = PanelTab::open, .page = OpenPageType::redPackets},
    {.action = Do::yuanbaoPanel, .minLevel = yuanbaoPanelLevel, .tab = zhuanpan3},
    {.action = Do::zhuanpan3Panel, .minLevel = zhuanpanLevel, .tab = zhuanpan3},
    {.action = Do::openConsumenGiftPanel, .minLevel = consumenGiftLevel, .tab = consumenGift},
    {.action = Do::openCrossRechargePanel, .minLevel = cressRechargeRankLevel, .tab = rankCrossRecharge},
    {.action = Do::combinedZhuanpanPanel, .minLevel = combinedActiveLevel, .tab = combinedActive, .page = CombinedActiveRecord::wheel},
    {.action = Do::operateActive, .tab = PanelTab::operateActive, .page = OperateActiveTemplateInfo::exchange},
    {.action = Do::magpieActive, .tab = PanelTab::operateActive, .page = 10},
    {.action = Do::magpieActive2, .tab = PanelTab::operateActive, .page = 12},
    {.action = Do::springActivityOne, .tab = PanelTab::operateActive, .page = OperateActiveTemplateInfo::newYearGifts},
    {.action = Do::springActivityTwo, .tab = PanelTab::operateActive, .page = OperateActiveTemplateInfo::newYearWishes},

    {.action = Do::charge, .followUp = scene_showPayPanel},
    {.action = Do::openRechargePanel, .followUp = scene_showPayPanel},
    {.action = Do::firstPanel, .followUp = online_firstPanel},
    {.action = Do::openVip15Panel, .followUp = scene_showVipPanel},
    {.action = Do::openRedBagPanel, .followUp = scene_showRedBag},
    {.action = Do::washGoldPanel, .minLevel = 20, .followUp = scene_showWashGoldPanel},
    {.action = Do::newServerGift, .minLevel = NewModuleLevelConfig::newServerGift, .followUp = scene_show_newServerGift},
    {.action = Do::openZhuanXiangPanel, .followUp = scene_showZhuanXiangWelfarePanel},
    {.action = Do::openFlowerRankPanel, .minLevel = lirevanLevel, .followUp = scene_showFlowerRankPanel},
    {.action = Do::openSendFlowerPanel, .minLevel = lirevanLevel, .followUp = scene_showFlowerRankPanel},
    {.action = Do::yanhuaPanle, .minLevel = lirevanLevel, .followUp = scene_showYanhuaRankPanel},
};

}  // namespace

static void openCostumes() {
  modules().open(scene_showFashionPanel, Ref<FashionInfo>(models::fashionInfo.get()), baseCareer(), selfInfo().userId);
}

static void openFootPrints() {
  openPage(bag);
  modules().open(scene_showFootPrintPanel, Ref<FootPrintInfo>(models::footPrintInfo.get()), selfInfo().userId);
}

static void show(const Popup& popup, const TriggerInfo& trigger) {
  if (popup.shop) {
    int requestedPage = popup.action == Do::shopPanel ? static_cast<int>(trigger.param(1)) : 0;
    modules().open(ModuleType::shop, requestedPage > 0 ? requestedPage : *popup.shop);
  } else if (popup.tab) {
    openPage(*popup.tab, popup.page);
  }
  bool isWindow = !popup.shop && !popup.tab;
  if (popup.followUp.number && isWindow) modules().open(popup.followUp);
  else if (popup.followUp.number) bus().dispatch(popup.followUp);
  if (popup.tab == matter && trigger.param(1) > 0) bus().dispatch(scene_selectMatterItem, static_cast<int>(trigger.param(1)));
  if (popup.action == Do::openVip15Panel) bus().dispatch(scene_vipPanelSetValue, 15);
}

void openPopup(const TriggerInfo& trigger) {
  if (trigger.actionType == Do::panelFlyToNpc) return bus().dispatch(tutorial_trigger, trigger);
  if (trigger.actionType == Do::fashionPanel) return openCostumes();
  if (trigger.actionType == Do::openFootPrintPanel) return globalManager.uiPanelContainer->closeThen(openFootPrints);
  if (trigger.actionType == Do::openWorldMapPanel) return modules().open(scene_showMapPanel, WORLD_MAP_PAGE);
  auto* popup = findBy(POPUPS, trigger.actionType, &Popup::action);
  if (!popup) return logLine(formatText("弹窗部署未处理,类型：%s", trigger.actionType));
  auto& player = selfInfo();
  if (refuseWithoutEvent(popup->action, player.level >= popup->minLevel)) return;
  if (player.level < popup->minLevel) return notice().showTip(std::to_string(popup->minLevel) + texts(Word::unlocksAtLevel));
  auto& [kind, minStage, refusalKey] = popup->companion;
  int stage = player.companionStages[kind];
  if (popup->tab == petTanlent && stage == 0) return notice().showTip(texts(Word::needsPetOfStage4));  // the player has no pet yet
  if (stage < minStage) return notice().showTip(texts(refusalKey));
  if (models::childInfo->level < popup->child.minLevel) return notice().showTip(texts(popup->child.refusalKey));
  if (popup->action == Do::openTaoYuanPanel && !models::oathInfo->isSworn()) return notice().showTip(texts("PopupTriggerHandler.text10"));
  if (popup->tab) globalManager.uiPanelContainer->closeThen([popup, trigger] { show(*popup, trigger); });
  else show(*popup, trigger);
}
