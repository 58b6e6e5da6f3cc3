/*
 * Describes the tabs of the tabbed window in two tables: TABS says how each page is opened, named,
 * marked with dots and unlocked, and WINDOWS says which pages share a window. The functions at the
 * end look up a row by its Id. tabsInWindowOf() supplies the group for a window, getCanSelect()
 * guards a tap on a tab, and handleByTab() makes the feature open its page. A new page needs a row
 * in TABS, and a place in WINDOWS only if it should stand beside others.
 */
#include "ui/panel_tab.h"

#include "core/events/arena.h"
#include "core/events/bosses.h"
#include "core/events/boxes.h"
#include "core/events/companions.h"
#include "core/events/copies.h"
#include "core/events/gifts.h"
#include "core/events/leaderboards.h"
#include "core/events/modules.h"
#include "core/events/treasure_hunt.h"
#include "core/events/wheels.h"
#include "core/modules.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/hero/new_module_level_config.h"
#include "engine/base/find.h"
#include "engine/base/log.h"
#include "engine/base/text.h"
#include "protocol/companion_kind.h"

namespace PanelTab {
namespace {

// What opens a tab: an event of its own, or a page of the shop or of the companions.
struct Opening {
  // Each constructor sets one of the three fields and leaves the others at their defaults.
  // handleByTab() tests shopPage first, then companionPage, and falls back to the event. A page
  // whose constant is 0 would therefore be taken for "not set" and must not be used here.
  BusEvent<> event{0};
  ShopPage::Page shopPage{};
  CompanionPage companionPage{};
  // The constructors are implicit so that a row of TABS can simply name an event or a page. The
  // type of that constant selects the constructor.
  constexpr Opening(BusEvent<> opensTab) : event(opensTab) {}
  constexpr Opening(ShopPage::Page page) : shopPage(page) {}
  constexpr Opening(CompanionPage page) : companionPage(page) {}
};

// The companion stage required by the page, and the message if it has not been reached.
struct CompanionCondition {
  // The defaults stand for no requirement: getCanSelect() then compares the stage stored for
  // `none` with 0.
  CompanionKind::Kind kind = CompanionKind::none;
  int stage = 0;
  std::string_view refusalKey;
};

// The rows of TABS fill these fields by position, so their order must not change. A row that needs
// a later field has to write out the earlier ones: `pet` states the level 0 only to reach its
// condition.
struct Tab {
  Id number;
  Opening opening;
  std::string_view titleKey;  // or the title itself
  Dots dots = {};
  int level = 0;
  CompanionCondition condition = {};
};

using namespace GlobalEventType;
using namespace NewModuleLevelConfig;
namespace Pop = PopType;
namespace Kind = CompanionKind;

// The order of the rows has no meaning, since they are found by Id. The levels `collect`, `home`
// and `child` need their namespace, because the same names exist in PanelTab and would be found
// first. A dot may also name a part: arena2 and chaos both use Pop::arena, but with different
// parts, so their tabs can be marked separately.
const Tab TABS[] = {
    {bag, ModuleType::bag, "PanelTabGroupType.text1"},
    {property, ModuleType::role, "PanelTabGroupType.text2", {Pop::wakeUp}},
    {skill, ModuleType::skill, "PanelTabGroupType.text3", {Pop::skill}},
    {lingmai, ModuleType::lingmai, Word::lingmai, {Pop::lingmai}, lingmaiLevel},
    {PanelTab::collect, ModuleType::collect, "PanelTabGroupType.text49", {}, NewModuleLevelConfig::collect},
    {shop, ShopPage::gold, "PanelTabGroupType.text8"},
    {friend_, ModuleType::friend_, "PanelTabGroupType.text9"},
    {pet, CompanionPage::pet, Word::pet, {Pop::pet}, 0, {Kind::pet, 1, Word::needsPet}},
    {rider, CompanionPage::rider, Word::rider, {Pop::rider}},
    {wing, CompanionPage::wing, Word::wing, {Pop::wing}},
    {god, CompanionPage::god, Word::god, {Pop::god}, 0, {Kind::god, 1, Word::needsGod}},
    {sprite, CompanionPage::sprite, Word::sprite, {Pop::sprite}, 0, {Kind::sprite, 1, Word::needsSprite}},
    {fazhen, CompanionPage::fazhen, Word::fazhen, {Pop::fazhen}, fazhenLevel},
    {longhun, CompanionPage::longhun, Word::longhun, {Pop::longhun}, longhunLevel},
    {riderTalent, CompanionPage::riderTalents, "PanelTabGroupType.text12", {}, 0, {Kind::rider, 4, "PanelTabGroupType.text46"}},
    {petTanlent, CompanionPage::petTalents, "PanelTabGroupType.text11", {}, 0, {Kind::pet, 4, Word::needsPetOfStage4}},
    {wingTalent, CompanionPage::runes, "PanelTabGroupType.text51", {}, 0, {Kind::wing, 4, "PanelTabGroupType.text52"}},
    {godTanlent, CompanionPage::godTalents, "神兵器灵", {}, 0, {Kind::god, 4, "神兵品阶没有到达二阶一星"}},
    {activity, ModuleType::activity, "PanelTabGroupType.text13", {Pop::activity, Pop::achievement}},
    {dailyCopy,
     playerInfo_showTryCopyPanel,
     "PanelTabGroupType.text14",
     {Pop::copy1, Pop::copy2, Pop::copy3, Pop::copy4, Pop::copy5, Pop::ly},
     dujieLevel},
    {matter, ModuleType::matter, "PanelTabGroupType.text15", {}, matterLevel},
    {findTreasure, playerInfo_showTreasurePanel, "PanelTabGroupType.text16", {Pop::findTreasure}, findTreasureLevel},
    {arena, scene_showArenaPanel, "PanelTabGroupType.text18", {Pop::arena}, warLevel},
    {arena2, scene_showArena2Panel, "PanelTabGroupType.text19", {{Pop::arena, Dot::prestigeArena}}, zhanXianLevel},
    {zhanXian, scene_showZhanXianPanel, "斩仙台", {}, zhanXianLevel},
    {shenbang, scene_showShenBangPanel, Word::shenbang},
    {mobang, scene_showMoBangPanel, Word::mobang},
    {starcraft, scene_showStarcraftPanel, "PanelTabGroupType.text20", {}, starcraftLevel},
    {chaos, scene_showChaosPanel, "PanelTabGroupType.text21", {{Pop::arena, Dot::chaosBattle}}, chaosLevel},
    {rank, ModuleType::rank, "PanelTabGroupType.text24"},
    {league, ModuleType::league, Word::guild, {Pop::leagueBoss}},
    {leagueList, ModuleType::leagueList, "PanelTabGroupType.text26"},
    {welfare, ModuleType::welfare, Word::welfare, {Pop::sign, Pop::welfareVip, Pop::level, Pop::gift}},
    {open, ModuleType::open, "PanelTabGroupType.text28", {{Pop::open, Dot::ALL_PARTS}}},
    {operateActive, ModuleType::operateActive, "PanelTabGroupType.text29", {Pop::operate}},
    {combinedActive, ModuleType::combinedActive, "PanelTabGroupType.text40", {{Pop::combined, Dot::ALL_PARTS}}},
    {worldBoss, worldboss_showPanel, "PanelTabGroupType.text30"},
    {jingYingBoss, worldboxx_showJingYing, "PanelTabGroupType.text31"},
    {worldBossVip, worldbossVip_showVip, "PanelTabGroupType.text32", {Pop::boss}, worldBossVipLevel},
    {fabao, ModuleType::fabao, "PanelTabGroupType.text33", {Pop::fabao}},
    {box, box_showPanel, "PanelTabGroupType.text34", {Pop::box}},
    {zhuanpan, scene_showZhuanpanPanel, "PanelTabGroupType.text35"},
    {zhuanpan3, scene_showZhuanpan3Panel, "PanelTabGroupType.text37", {Pop::yuanbaoPanel}},
    {consumenGift, scene_showConsumeGiftPanel, "PanelTabGroupType.text38", {Pop::consumenGift}},
    {onlineRewards, scene_showOnlineRewardsPanel, "PanelTabGroupType.text36"},
    {washGold, scene_showWashGoldPanel, "PanelTabGroupType.text48"},
    {furnaceStrength, ModuleType::furnace, "PanelTabGroupType.text17", {Pop::strength, Pop::baoshi}},
    {lirevan, ModuleType::lirevan, "PanelTabGroupType.text5", {Pop::lirevan}, lirevanLevel},
    {oath, ModuleType::oath, "PanelTabGroupType.text47", {Pop::oath}, oathLevel},
    {PanelTab::home, ModuleType::home, "PanelTabGroupType.text50", {}, NewModuleLevelConfig::home},
    {PanelTab::child, ModuleType::child, "仙童", {}, NewModuleLevelConfig::child},
    {rankCrossRecharge, scene_showCrossRechargePanel, Word::rechargeEvents},
    {childFashion, ModuleType::childFashion, "时装"},
    {childFazhen, ModuleType::childFazhen, "法阵"},
};

// The tabs of each window, from left to right. A page that is not listed here opens in a window of its own.
const Group WINDOWS[] = {{bag, property, skill, lingmai, PanelTab::collect},
                         {wing, god, sprite, fazhen, longhun},
                         {friend_, lirevan, oath, PanelTab::home, PanelTab::child},
                         {rider, pet},
                         {riderTalent, petTanlent, godTanlent},
                         {activity, dailyCopy, findTreasure, matter},
                         {arena, arena2, starcraft, chaos},
                         {shenbang, mobang},
                         {worldBoss, jingYingBoss, worldBossVip},
                         {childFashion, childFazhen}};

// Returns nullptr for an Id without a row, which each caller has to handle.
const Tab* find(Id number) { return findBy(TABS, number, &Tab::number); }

// A '.' marks a key: "PanelTabGroupType.text1" is looked up, while "时装" is shown as it stands. A
// title written directly into the table must therefore not contain a full stop.
std::string tabText(std::string_view keyOrText) { return contains(keyOrText, '.') ? texts(keyOrText) : std::string(keyOrText); }

}  // namespace

// Uses the first window that lists the page. For `pet` this gives {rider, pet}. `shop` is in none,
// so it gives {shop}, and UIPanelContainer then shows a title instead of a row of tabs.
Group tabsInWindowOf(Id number) {
  for (auto& tabs : WINDOWS)
    if (contains(tabs, number)) return tabs;
  return {number};
}

void handleByTab(Id number) {
  const Tab* tab = find(number);
  // Without a row nothing is opened. The window stays on an empty tab, and only the log tells why.
  if (!tab) return logLine(formatText("TABS has no row for tab %s", number));
  if (tab->opening.shopPage) modules().open(ModuleType::shop, tab->opening.shopPage);
  else if (tab->opening.companionPage != CompanionPage{}) modules().open(ModuleType::xiaofei, tab->opening.companionPage);
  else modules().open(tab->opening.event);
}

std::string getTabTitle(Id number) {
  const Tab* tab = find(number);
  return tab ? tabText(tab->titleKey) : std::string();
}

// Joins the dots of the tabs in their order, without removing duplicates: {furnaceStrength,
// lirevan} gives strength, baoshi and lirevan. Tabs without a row or without dots add nothing.
Dots getDots(const Group& tabs) {
  Dots dots;
  for (Id number : tabs)
    if (const Tab* tab = find(number)) dots.insert(dots.end(), tab->dots.begin(), tab->dots.end());
  return dots;
}

// Not a silent query: a refusal shows the player a tip. Call it in response to a tap, not to
// decide how a tab is drawn.
bool getCanSelect(Id number) {
  const Tab* tab = find(number);
  // A tab without a row counts as selectable here, and handleByTab() then logs that the row is
  // missing.
  if (!tab) return true;
  // The level is checked before the companion, so a player who lacks both sees only the tip about
  // the level. Reaching the level exactly is enough.
  if (selfInfo().level < tab->level) {
    notice().showTip(std::to_string(tab->level) + texts(Word::unlocksAtLevel));
    return false;
  }
  auto& [kind, neededStage, refusalKey] = tab->condition;
  // For petTanlent the pet must have stage 4: at stage 3 the tab is refused with the message of
  // its row, and at stage 4 it opens.
  bool isStageReached = selfInfo().companionStages[kind] >= neededStage;
  if (!isStageReached) notice().showTip(tabText(refusalKey));
  return isStageReached;
}

}  // namespace PanelTab
