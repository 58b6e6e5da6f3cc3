/*
 * Opens the window that a trigger asks for, or tells the player why it stays closed. openPopup
 * first handles a few actions with code of their own, then looks up the action in POPUPS and
 * checks the running event, the hero's level, the companion, the child and the oath, in that
 * order. If all pass, show opens the shop, page or window and sends the follow-up events. Most new
 * windows need just a row in POPUPS, plus one in EVENT_GATES if they depend on an event.
 */
#include "guide/popup_triggers.h"

#include "core/events/bonds.h"
#include "core/events/companions.h"
#include "core/events/daily.h"
#include "core/events/gifts.h"
#include "core/events/home.h"
#include "core/events/hud.h"
#include "core/events/leaderboards.h"
#include "core/events/modules.h"
#include "core/events/outfits.h"
#include "core/events/recharge.h"
#include "core/events/tutorial.h"
#include "core/events/wheels.h"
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
  // The key by which openPopup finds the row, so each action should have one row at most.
  Do::Action action;
  // With 0 there is no demand on the level.
  int minLevel = 0;  // of the hero
  std::optional<WindowPage> page;
  // Takes precedence over `page` in show, so a row sets one of the two.
  std::optional<ShopPage::Page> shop;
  // The number 0 means that there is no follow-up.
  BusEvent<> followUp{0};
  // The default minStage of 0 lets everyone pass, because the check is stage < minStage. A row
  // gives the kind, the lowest stage and the text for the refusal, in this order.
  struct {  // the companion that the player must have
    CompanionKind::Kind kind = CompanionKind::none;
    int minStage = 0;
    std::string_view refusalKey;
  } companion = {};
  // Compared with the child's level, not the hero's. The default of 0 demands nothing.
  struct {
    int minLevel = 0;
    std::string_view refusalKey;
  } child = {};
  // Compares the tab alone, so it is true for whichever page of the tab the row names.
  bool opens(PanelTab::Id tab) const { return page && page->tab == tab; }
};

// Windows that open only while their event runs.
struct EventGate {
  // The same action as in POPUPS; the level that goes with it stands there.
  Do::Action action;
  // A plain function pointer, so a lambda used here cannot capture anything.
  bool (*isRunning)();
  std::string_view refusalKey = Word::notAvailableYet;  // "" = no message is shown
  // Decides which message a player sees who is below the level while the event is off. With false
  // it is the level message, with true the one about the event.
  bool isCheckedBeforeLevel = false;
};

// Makes a plain function out of a flag of ConsumenGiftState, to fit EventGate::isRunning. The flag
// is read at each call, so the table follows the model although it is built once.
template <bool ConsumenGiftState::* FLAG>
bool isEventRunning() {
  return models::consumenGiftInfo.get()->*FLAG;
}

// An action without a row here does not depend on an event. The red packets have an end time
// instead of a flag, so they count as running until the server's clock reaches it. The new-server
// gift is refused without a message.
const EventGate EVENT_GATES[] = {
    {Do::openConsumenGiftPanel, isEventRunning<&ConsumenGiftState::isShow>},
    {Do::openZhuanXiangPanel, isEventRunning<&ConsumenGiftState::chargeIsShow>},
    {Do::openFlowerRankPanel, isEventRunning<&ConsumenGiftState::flowerIsShow>},
    {Do::openCrossRechargePanel, isEventRunning<&ConsumenGiftState::crossRechargeIsShow>},
    {Do::yanhuaPanle, isEventRunning<&ConsumenGiftState::yanhuaIsShow>},
    {Do::washGoldPanel, isEventRunning<&ConsumenGiftState::washGold>, Word::eventNotRunning},
    {Do::redBag, [] { return models::consumenGiftInfo->redBagEndTime > serverTime(); }, Word::eventNotRunning},
    {Do::newServerGift, isEventRunning<&ConsumenGiftState::newServerGift>, ""},
    {Do::zhuanpan3Panel, [] { return models::zhuanPanInfo->isYuanbaoShow; }, Word::notAvailableYet, true},
};

// Returns true if the popup must stay closed, and has then shown the message, if there is one.
// Example: washGoldPanel needs level 20. At level 15 with the event off this returns false, and
// openPopup shows the level message; at level 20 it returns true with eventNotRunning. For
// zhuanpan3Panel the event's message comes first at either level.
bool refuseWithoutEvent(Do::Action action, bool hasLevel) {
  auto* gate = findBy(EVENT_GATES, action, &EventGate::action);
  // Not refused here: no gate, a running event, or a level too low, which openPopup reports
  // itself.
  if (!gate || gate->isRunning() || (!hasLevel && !gate->isCheckedBeforeLevel)) return false;
  if (!gate->refusalKey.empty()) notice().showTip(texts(gate->refusalKey));
  return true;
}

// Rows without a minLevel open at any level. Different actions may lead to the same page, and one
// follow-up event can serve several tabs: openRiderHuaXingPanel is sent after opening the pet,
// mount, wing or fazhen tab. Names such as child or home exist in more than one of the namespaces
// in use, so they are written with their namespace. Rows with neither shop nor page open a window
// through followUp alone.
const Popup POPUPS[] = {
    {.action = Do::npcStore, .shop = ShopPage::store},
    {.action = Do::shopPanel, .minLevel = shopLevel, .shop = ShopPage::gold},
    {.action = Do::lijin, .shop = ShopPage::boundGold},
    {.action = Do::openShenMiShopPanel, .minLevel = shenMiShopLevel, .shop = ShopPage::mystical},
    {.action = Do::openVipScoreMallPanel, .minLevel = shenMiShopLevel, .shop = ShopPage::vipMall},

    {.action = Do::furnaceStrength, .minLevel = strengthLevel, .page = furnaceStrength},
    {.action = Do::furnaceBaoshi, .minLevel = baoshiLevel, .page = ForgePage::gems},
    {.action = Do::wuhun, .minLevel = wuhunLevel, .page = ForgePage::martialSoul},
    {.action = Do::furnaceAdvance, .minLevel = advancedLevel, .page = ForgePage::advance},
    {.action = Do::openChildEquipStrength, .page = ForgePage::refineChildGear, .child = {25, "popup.childEquipStrength"}},
    {.action = Do::openChildLingshi, .page = ForgePage::mergeStones, .child = {25, "popup.childLingshi"}},

    {.action = Do::openAttributePanel, .page = property},
    {.action = Do::skillPanel, .page = skill},
    {.action = Do::lingmai, .page = PanelTab::lingmai},
    {.action = Do::petPanel, .page = pet, .companion = {Kind::pet, 1, Word::needsPet}},
    {.action = Do::riderPanel, .page = rider, .companion = {Kind::rider, 1, Word::needsMount}},
    {.action = Do::openPetHuaXingPanel, .page = pet, .followUp = openRiderHuaXingPanel, .companion = {Kind::pet, 1, Word::needsPet}},
    {.action = Do::openHuaXingPanel, .page = rider, .followUp = openRiderHuaXingPanel, .companion = {Kind::rider, 1, Word::needsMount}},
    {.action = Do::godPanel, .page = god, .companion = {Kind::god, 1, Word::needsGod}},
    {.action = Do::wingPanel, .page = wing, .companion = {Kind::wing, 1, Word::needsWing}},
    {.action = Do::openWingHuaXingPanel, .page = wing, .followUp = openRiderHuaXingPanel, .companion = {Kind::wing, 1, Word::needsWing}},
    {.action = Do::spritePanel, .page = sprite, .companion = {Kind::sprite, 1, Word::needsSprite}},
    {.action = Do::fazhenPanel, .minLevel = fazhenLevel, .page = fazhen},
    {.action = Do::openFaZhenHuaXingPanel, .minLevel = fazhenLevel, .page = fazhen, .followUp = openRiderHuaXingPanel},
    {.action = Do::longhunPanel, .minLevel = longhunLevel, .page = longhun},
    {.action = Do::openRiderB, .minLevel = riderPetLevel, .page = riderTalent, .companion = {Kind::rider, 4, "PopupTriggerHandler.text6"}},
    {.action = Do::openPetTanlentPanel,
     .minLevel = riderPetLevel,
     .page = petTanlent,
     .companion = {Kind::pet, 4, "PopupTriggerHandler.text7"}},
    {.action = Do::openWingRunePanel, .page = wingTalent, .companion = {Kind::wing, 4, "PopupTriggerHandler.text11"}},
    {.action = Do::fabaoPanel, .minLevel = fabaoLevel, .page = fabao},
    {.action = Do::boxPanel, .minLevel = boxLevel, .page = box},
    {.action = Do::child, .minLevel = NewModuleLevelConfig::child, .page = PanelTab::child},
    {.action = Do::openChildFashion,
     .minLevel = NewModuleLevelConfig::child,
     .page = childFashion,
     .child = {1, "PopupTriggerHandler.text12"}},
    {.action = Do::openChildfazhen,
     .minLevel = NewModuleLevelConfig::child,
     .page = childFazhen,
     .child = {1, "PopupTriggerHandler.text12"}},

    {.action = Do::zhenyaoTaskPanel, .page = PanelTab::activity},
    {.action = Do::clubTaskPanel, .page = PanelTab::activity},  // its default page also lists the guild tasks
    {.action = Do::openDaily, .minLevel = dailyLevel, .page = PanelTab::activity},
    {.action = Do::openStrongPanel, .minLevel = dailyLevel, .page = DailyPage::growStronger},
    {.action = Do::tryCopyDujiePanel, .minLevel = dujieLevel, .page = dailyCopy},
    {.action = Do::tryCopyMiJingPanel, .minLevel = mijingLevel, .page = dailyCopy},
    {.action = Do::expeditionPanel, .minLevel = expeditionLevel, .page = dailyCopy},
    {.action = Do::tryCopyXiangMoPanel, .minLevel = xiangmoLevel, .page = CopyPage::demons},
    {.action = Do::tryCopyLianYuPanel, .minLevel = lianyuLevel, .page = CopyPage::purgatory},
    {.action = Do::materialPanel, .minLevel = materialLevel, .page = CopyPage::material},
    {.action = Do::defencedPanel, .minLevel = defenedLevel, .page = CopyPage::guard},
    {.action = Do::tryCopyMineSweepPanel, .minLevel = mineSweeperLevel, .page = CopyPage::mineSweeper},
    {.action = Do::openFindTreasurePanel, .minLevel = findTreasureLevel, .page = findTreasure},
    {.action = Do::activity, .page = matter},
    {.action = Do::matterPanel, .minLevel = matterLevel, .page = matter},

    {.action = Do::arena, .minLevel = warLevel, .page = PanelTab::arena},
    {.action = Do::arena2, .minLevel = zhanXianLevel, .page = PanelTab::arena2},
    {.action = Do::starcraftPanel, .minLevel = starcraftLevel, .page = starcraft},
    {.action = Do::openChaosPanel, .minLevel = chaosLevel, .page = chaos},
    {.action = Do::shenRankPanel, .minLevel = warLevel, .page = shenbang},
    {.action = Do::moRankPanel, .minLevel = warLevel, .page = mobang},
    {.action = Do::worldBossPanel, .minLevel = worldBossLevel, .page = worldBoss},
    {.action = Do::jingyinBossPanel, .minLevel = worldBossLevel, .page = jingYingBoss},
    {.action = Do::openVipBossPanel, .minLevel = worldBossVipLevel, .page = worldBossVip},

    {.action = Do::clubList, .minLevel = clubLevel, .page = leagueList},
    {.action = Do::clubPanel, .minLevel = clubLevel, .page = league},
    {.action = Do::xinfa, .minLevel = clubLevel, .page = GuildPage::skill},
    {.action = Do::clubBoss, .minLevel = clubLevel, .page = GuildPage::bosses},

    {.action = Do::openLirevanPanel, .minLevel = lirevanLevel, .page = lirevan},
    {.action = Do::openTaoYuanPanel, .minLevel = oathLevel, .page = oath, .followUp = showTaoYuanPanel},
    {.action = Do::homePanel, .minLevel = NewModuleLevelConfig::home, .page = PanelTab::home},
    {.action = Do::farmPanel, .minLevel = NewModuleLevelConfig::home, .page = PanelTab::home, .followUp = farm_openFarmPanel},
    {.action = Do::tieJiangPanel, .minLevel = NewModuleLevelConfig::home, .page = PanelTab::home, .followUp = openTieJiangPanel},
    {.action = Do::tryCopyDemonPanel, .page = PanelTab::home, .followUp = openDemonPanel},

    {.action = Do::qiandao, .page = welfare},
    {.action = Do::openBuyExpPanel, .minLevel = welfareExpExchangeLevel, .page = WelfarePage::experience},
    {.action = Do::openNeedExchange, .minLevel = openLevel, .page = OpenPageType::exchange},
    {.action = Do::openParticularSale, .minLevel = openLevel, .page = OpenPageType::specialSale},
    {.action = Do::openGrowUpPlanPanel, .minLevel = openLevel, .page = OpenPageType::growthPlan},
    {.action = Do::redBag, .minLevel = openLevel, .page = OpenPageType::redPackets},
    {.action = Do::yuanbaoPanel, .minLevel = yuanbaoPanelLevel, .page = zhuanpan3},
    {.action = Do::zhuanpan3Panel, .minLevel = zhuanpanLevel, .page = zhuanpan3},
    {.action = Do::openConsumenGiftPanel, .minLevel = consumenGiftLevel, .page = consumenGift},
    {.action = Do::openCrossRechargePanel, .minLevel = cressRechargeRankLevel, .page = rankCrossRecharge},
    {.action = Do::combinedZhuanpanPanel,
     .minLevel = combinedActiveLevel,
     .page = WindowPage::ofMergedServers(CombinedActiveRecord::wheel)},
    {.action = Do::operateActive, .page = WindowPage::ofSeason(OperateActiveTemplateInfo::exchange)},
    {.action = Do::magpieActive, .page = WindowPage::ofSeason(OperateActiveTemplateInfo::magpieFestival)},
    {.action = Do::magpieActive2, .page = WindowPage::ofSeason(OperateActiveTemplateInfo::secondMagpieFestival)},
    {.action = Do::springActivityOne, .page = WindowPage::ofSeason(OperateActiveTemplateInfo::newYearGifts)},
    {.action = Do::springActivityTwo, .page = WindowPage::ofSeason(OperateActiveTemplateInfo::newYearWishes)},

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

// Opens the costumes of the player's own hero, which is why the window gets the player's own
// model, career and user id.
static void openCostumes() {
  modules().open(scene_showFashionPanel, Ref<FashionInfo>(models::fashionInfo.get()), baseCareer(), selfInfo().userId);
}

// The bag page is opened first and the footprints window after it. openPopup passes this function
// to closeThen, so that the container's present window is closed before.
static void openFootPrints() {
  openPage(bag);
  modules().open(scene_showFootPrintPanel, Ref<FootPrintInfo>(models::footPrintInfo.get()), selfInfo().userId);
}

// Checks nothing itself; openPopup must have made all checks before. The order matters: first the
// shop or page, then the events that act within it.
static void show(const Popup& popup, const TriggerInfo& trigger) {
  if (popup.shop) {
    // Parameter 1 is read as a shop page for shopPanel alone. With 3 the shop opens on page 3;
    // with 0 or less it opens on the row's own page, as it does for the other shop actions.
    int requestedPage = popup.action == Do::shopPanel ? static_cast<int>(trigger.param(1)) : 0;
    modules().open(ModuleType::shop, requestedPage > 0 ? ShopPage::Page{requestedPage} : *popup.shop);
  } else if (popup.page) {
    openPage(*popup.page);
  }
  // Without shop or page, followUp is itself the window and goes through modules(). Otherwise it
  // is an event for the page just opened and goes over the bus, so it must not be sent before
  // openPage.
  bool isWindow = !popup.shop && !popup.page;
  if (popup.followUp.number && isWindow) modules().open(popup.followUp);
  else if (popup.followUp.number) bus().dispatch(popup.followUp);
  // For the actions of this tab, a positive parameter 1 names the entry to select. Zero or less
  // leaves the tab's own choice.
  if (popup.opens(matter) && trigger.param(1) > 0) bus().dispatch(scene_selectMatterItem, static_cast<int>(trigger.param(1)));
  // Sent after the window was opened above, because it sets a value in that window.
  if (popup.action == Do::openVip15Panel) bus().dispatch(scene_vipPanelSetValue, 15);
}

// The checks run from general to particular and stop at the first that fails, so the player gets
// one message at a time. Changing their order changes which reason is shown.
void openPopup(const TriggerInfo& trigger) {
  // The actions down to the table lookup return before the checks below, so no level, event or
  // companion is demanded for them here.
  if (trigger.actionType == Do::panelFlyToNpc) return bus().dispatch(tutorial_trigger, trigger);
  if (trigger.actionType == Do::fashionPanel) return openCostumes();
  if (trigger.actionType == Do::openFootPrintPanel) return globalManager.uiPanelContainer->closeThen(openFootPrints);
  if (trigger.actionType == Do::openWorldMapPanel) return modules().open(scene_showMapPanel, WORLD_MAP_PAGE);
  auto* popup = findBy(POPUPS, trigger.actionType, &Popup::action);
  // An action without a row leaves a line in the log; the player sees nothing.
  if (!popup) return logLine(formatText("弹窗部署未处理,类型：%s", trigger.actionType));
  auto& player = selfInfo();
  // Comes before the level check so that a gate with isCheckedBeforeLevel can speak first. For the
  // other gates it gives way when the level is too low.
  if (refuseWithoutEvent(popup->action, player.level >= popup->minLevel)) return;
  // The level is put in front of the text, so a row with minLevel 20 gives "20" followed by the
  // words.
  if (player.level < popup->minLevel) return notice().showTip(std::to_string(popup->minLevel) + texts(Word::unlocksAtLevel));
  auto& [kind, minStage, refusalKey] = popup->companion;
  // Also read for rows without a companion, with the kind none; their minStage of 0 then lets any
  // stage from 0 up pass.
  int stage = player.companionStages[kind];
  // Must precede the general stage check, which would also catch stage 0 but with the row's text.
  // For petTanlent, stage 0 gives needsPetOfStage4, stages 1 to 3 give text7, and stage 4 passes.
  if (popup->opens(petTanlent) && stage == 0) return notice().showTip(texts(Word::needsPetOfStage4));  // the player has no pet yet
  if (stage < minStage) return notice().showTip(texts(refusalKey));
  // A child of level 24 is refused where the row asks for 25, as for the child's gear.
  if (models::childInfo->level < popup->child.minLevel) return notice().showTip(texts(popup->child.refusalKey));
  // The oath page is the one popup that needs a sworn bond, so this is checked here and not
  // through a field of the table.
  if (popup->action == Do::openTaoYuanPanel && !models::oathInfo->isSworn()) return notice().showTip(texts("PopupTriggerHandler.text10"));
  // A page is shown once the container has closed its present window, which may be after this
  // function has returned. The trigger is therefore captured by value, while the pointer to the
  // row stays valid because POPUPS is static. Shops and separate windows do not replace the
  // container's window and open at once.
  if (popup->page) globalManager.uiPanelContainer->closeThen([popup, trigger] { show(*popup, trigger); });
  else show(*popup, trigger);
}
