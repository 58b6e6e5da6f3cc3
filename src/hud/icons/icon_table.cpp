/*
 * Builds the four icon lists of the main menu and decides which of their icons can be shown. The
 * small helpers at the top return lambdas, so pages, events and states are looked up at the tap or
 * the check, while the dots are collected once, when a list is built. Icons of running activities
 * read their state from menuIcons(), which the features fill. availableIcons() filters a list by
 * level and state. It also writes to the icons, so the lists should be built once and then
 * filtered again and again; a rebuilt list forgets what was tapped.
 */
#include "hud/icons/icon_table.h"

#include "core/events/festival.h"
#include "core/events/gifts.h"
#include "core/events/invite.h"
#include "core/events/leaderboards.h"
#include "core/events/modules.h"
#include "core/events/recharge.h"
#include "core/events/welfare.h"
#include "core/events/wheels.h"
#include "core/global_data.h"
#include "core/modules.h"
#include "core/notice.h"
#include "core/texts.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/server_clock.h"
#include "data/model/tasks/tutorial_info.h"
#include "data/static/hero/new_module_level_config.h"
#include "protocol/promotions.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/menus/close_main_menu.h"
#include "ui/panel_tab.h"

namespace {

namespace Level = NewModuleLevelConfig;
namespace Open = GlobalEventType;
namespace Pop = PopType;
namespace Tab = PanelTab;
using Icon = ActivityIcon;
using enum MenuIcon::Glow;

constexpr int ACTIVITY_LEVEL = 20;  // hero level needed for activities that define none
constexpr int64_t MERGE_SECONDS = CombinedActiveRecord::OFFER_DAYS * SECONDS_PER_DAY;

Model<SuppliedValues<ActivityIcon, IconState>> suppliedIconStates{Lifetime::allRoles};

// What a tap does:
auto openingPage(Tab::Id tab) {
  return [tab] { openPage(tab); };
}
auto openingPanel(BusEvent<> event) {
  return [event] { modules().open(event); };
}
auto openingShopPage(ShopPage::Page page) {
  return [page] { modules().open(ModuleType::shop, page); };
}
// Wraps another tap action so that the menu is closed before the page opens. The action is
// captured by copy, so the result of any helper above can be passed in directly.
auto closingMenu(std::function<void()> open) {
  return [open] {
    closeMainMenu();
    open();
  };
}
// The condition of the rider button looks at companionStages, this one at hasMount(). If there is
// no mount at the moment of the tap, the player gets a tip instead of the page.
void openMount() {
  if (selfInfo().hasMount()) openPage(Tab::rider);
  else notice().showTip(texts("MainMenu.text1"));
}

Dots dots(Tab::Id tab) { return Tab::getDots(Tab::tabsInWindowOf(tab)); }  // the dots of all pages that the icon leads to

// When an icon is shown:
auto whileSupplied(Icon icon) {
  // Hands on the whole state, so that claim, payment and countdown reach the button too, not just
  // isShown.
  return [icon] { return menuIcons().get(icon); };
}
// Stage 0 means that the player does not own the companion. Only isShown is filled in, so such an
// icon gets neither a countdown nor a claim caption.
auto ifOwned(CompanionKind::Kind kind) {
  return [kind] { return IconState{selfInfo().companionStages[kind] > 0}; };
}
auto ifAnnounced(int openId) {
  return [openId] { return IconState{models::tutorialInfo->isOpen(openId)}; };
}
// Shown from the second of the merge until just before MERGE_SECONDS have passed. For a merge at
// second 1000, that is from 1000 to 999 + MERGE_SECONDS. The test for "never" comes first, so that
// a server that was not merged is not measured against a placeholder time.
IconState mergedServersState() {
  ServerTime now = serverTime(), mergedAt = globalData.combinedTime;
  return {mergedAt != ServerTime::never && mergedAt <= now && now < mergedAt + MERGE_SECONDS};
}
IconState taiWanState() { return {globalData.isTaiWan()}; }
IconState customerServiceState() {
  // Without payment the service is offered for every source, with payment only for "pq".
  // isShowSkillBtn hides the icon in both cases.
  bool hasService = !globalData.isPay || globalData.sources == "pq";
  return {hasService && !globalData.isShowSkillBtn};
}
// While payment is closed, the default state hides the icon, whatever the feature has supplied.
auto ifPaymentIsOpen(Icon icon) {
  return [icon] { return globalData.isPay ? menuIcons().get(icon) : IconState{}; };
}

// The level is tested first, so below it the state is not even asked for. An activity with
// ACTIVITY_LEVEL stays hidden at level 19 even while it runs; from level 20 its state decides. A
// missing state function must be tested before the call, because calling an empty std::function
// throws.
bool isAvailable(const MenuIcon& icon) {
  if (selfInfo().level < icon.level) return false;
  return !icon.state || icon.state().isShown;
}

// Each row becomes a shared object. Filtered lists and buttons then point to the same MenuIcon,
// and a tap that a button records is seen by availableIcons().
MenuIconList makeIcons(std::vector<MenuIcon> rows) {
  MenuIconList icons;
  for (MenuIcon& row : rows) icons.push_back(std::make_shared<MenuIcon>(std::move(row)));
  return icons;
}

}  // namespace

SuppliedValues<ActivityIcon, IconState>& menuIcons() { return *suppliedIconStates; }

// clang-format off
MenuIconList mainColumnIcons(std::function<void()> toggleMenu) {
  // No row here has a state function, so the level alone decides. That keeps the menu button, with
  // level 0, in the list at all times.
  return makeIcons({
      {"menuBtn", "icon/ui_menuBtn.png", "MainMenu.btnlabel1", 0, std::move(toggleMenu)},
      {"playerBtn", "icon/mainmenu_btn1.png", "MainMenu.btnlabel2", 0, openingPage(Tab::bag), dots(Tab::bag)},
      {"dailyIcon", "icon/mainmenu_btn7.png", "MainMenu.btnlabel3", Level::dailyLevel, openingPage(Tab::activity),
       dots(Tab::activity)},
      {"warIcon", "icon/mainmenu_rightBtn7.png", "MainMenu.btnlabel4", Level::warLevel, openingPage(Tab::arena),
       dots(Tab::arena)},
      {"worldBossIcon", "icon/mainmenu_rightBtn8.png", "MainMenu.btnlabel5", Level::worldBossLevel, openingPage(Tab::worldBoss),
       dots(Tab::worldBoss), WithDot},
  });
}

MenuIconList menuRowIcons() {
  // The values follow the order of the fields in MenuIcon, and fields left out at the end keep
  // their defaults. A row that needs a state must therefore spell out its glow first, even if it
  // is Never. Furnace, fabao and club need both their level and the announcement. The name
  // "clubBtn" is also compared in menuButtonDots() and must change in both places.
  return makeIcons({
      {"riderBtn", "icon/mainmenu_btn2.png", "MainMenu.btnlabel6", 0, openMount, dots(Tab::rider), Never, ifOwned(CompanionKind::rider)},
      {"furnaceBtn", "icon/mainmenu_btn3.png", "MainMenu.btnlabel7", Level::furnaceLevel, openingPage(Tab::furnaceStrength),
       dots(Tab::furnaceStrength), Never, ifAnnounced(NewModule::furnace)},
      {"wingBtn", "icon/mainmenu_btn4.png", "MainMenu.btnlabel8", 0, openingPage(Tab::wing),
       dots(Tab::wing), Never, ifOwned(CompanionKind::wing)},
      {"fabaoBtn", "icon/mainmenu_btn5.png", "MainMenu.btnlabel9", Level::fabaoLevel, openingPage(Tab::fabao), dots(Tab::fabao),
       Never, ifAnnounced(NewModule::fabao)},
      {"clubBtn", "icon/mainmenu_btn6.png", "MainMenu.btnlabel10", Level::clubLevel, openingPage(Tab::league), dots(Tab::league),
       Never, ifAnnounced(NewModule::club)},
      {"friendBtn", "icon/mainmenu_btn9.png", "MainMenu.btnlabel11", Level::friendLevel, openingPage(Tab::friend_), dots(Tab::friend_)},
      {"rankBtn", "icon/mainmenu_btn8.png", "MainMenu.btnlabel12", Level::rankLevel, openingPage(Tab::rank)},
      {"setupBtn", "icon/ui_setUpIcon.png", "MainMenu.btnlabel13", 0, [] { modules().open(ModuleType::setting); }},
  });
}

MenuIconList topRowIcons() {
  // An empty {} in the place of the dots means that the icon has no red dot. Such a row must not
  // use WithDot, which would never glow, or FromTwo, which reads the first dot. Only the first
  // three rows close the menu before they open their page.
  return makeIcons({
      {"shopBtn", "icon/mainmenu_rightBtn5.png", "MainMenu.btnlabel14", Level::shopLevel, closingMenu(openingShopPage(ShopPage::gold))},
      {"welfareIcon", "icon/mainmenu_rightBtn2.png", "MainMenu.btnlabel15", 0, closingMenu(openingPage(Tab::welfare)),
       dots(Tab::welfare)},
      {"openIcon", "icon/mainmenu_rightBtn1.png", "MainMenu.btnlabel16", Level::openLevel, closingMenu(openingPage(Tab::open)),
       dots(Tab::open), UntilTapped},
      {"firstIcon", "icon/mainmenu_rightBtn3.png", "MainMenu.btnlabel19", Level::firstLevel, openingPanel(Open::online_firstPanel),
       {}, Never, ifPaymentIsOpen(Icon::first)},
      {"addUpIcon", "icon/mainmenu_rightBtn4.png", "MainMenu.btnlabel20", Level::firstLevel, openingPanel(Open::online_addUpPanel),
       {}, Never, ifPaymentIsOpen(Icon::addUp)},
      {"zhuanpanIcon", "icon/ui_zhuangpanIcon.png", "MainMenu.btnlabel21", Level::zhuanpanLevel, openingPage(Tab::zhuanpan),
       {}, UntilTapped, whileSupplied(Icon::zhuanpan)},
      {"washGoldIcon", "outPic/washGold.png", "MainMenu.btnlabel22", ACTIVITY_LEVEL, openingPanel(Open::scene_showWashGoldPanel),
       {Pop::wash}, UntilTapped, whileSupplied(Icon::washGold)},
      {"integralMall", "outPic/integralMall.png", "MainMenu.btnlabel23", ACTIVITY_LEVEL, openingShopPage(ShopPage::vipMall),
       {}, UntilTapped, whileSupplied(Icon::integralMall)},
      {"doubleEleven", "outPic/doubleElevenicon.png", "MainMenu.btnlabel24", ACTIVITY_LEVEL, openingPanel(Open::scene_show_doubleEleven),
       {Pop::doubleEleven}, Always, whileSupplied(Icon::doubleEleven)},
      {"zhuanpan3Icon", "outPic/zhuanpan3.png", "MainMenu.btnlabel25", Level::zhuanpanLevel, openingPage(Tab::zhuanpan3),
       dots(Tab::zhuanpan3), UntilTapped, whileSupplied(Icon::zhuanpan3)},
      {"consumenGiftIcon", "outPic/consumeGiftIcon.png", "MainMenu.btnlabel26", Level::zhuanpanLevel, openingPage(Tab::consumenGift),
       dots(Tab::consumenGift), UntilTapped, whileSupplied(Icon::consumenGift)},
      {"crossRechargeIcon", "outPic/crossRechargeIcon.png", "MainMenu.btnlabel27", Level::cressRechargeRankLevel,
       openingPage(Tab::rankCrossRecharge), {}, UntilTapped, whileSupplied(Icon::crossRecharge)},
      {"flowerRankIcon", "outPic/flower_rank_icon.png", "MainMenu.btnlabel28", Level::lirevanLevel, openingPanel(Open::scene_showFlowerRankPanel),
       {}, UntilTapped, whileSupplied(Icon::flowerRank)},
      {"yanhuaRankIcon", "outPic/yanhua_rank_icon.png", "MainMenu.btnlabel29", Level::lirevanLevel, openingPanel(Open::scene_showYanhuaRankPanel),
       {}, UntilTapped, whileSupplied(Icon::yanhuaRank)},
  });
}

MenuIconList secondRowIcons() {
  // The online icon is the only one with its own caption for claiming; the others use the default.
  // Merged servers, inviting friends and customer service compute their state with the functions
  // above instead of reading it from menuIcons().
  return makeIcons({
      {"shenmiShopIcon", "icon/mysticalShopIcon.png", "MainMenu.btnlabel17", Level::shenMiShopLevel, openingShopPage(ShopPage::mystical),
       {Pop::shenmiShop}, WithDot},
      {"boxIcon", "icon/mainmenu_rightBtn6.png", "MainMenu.btnlabel18", Level::boxLevel, openingPage(Tab::box), dots(Tab::box), FromTwo},
      {"sevenDayIcon", "outPic/sevenDay.png", "MainMenu.btnlabel30", ACTIVITY_LEVEL, openingPanel(Open::scene_showSevenDayPanel),
       {Pop::sevenDay}, UntilTapped, whileSupplied(Icon::sevenDay)},
      {"operateIcon", "outPic/operateActive.png", "MainMenu.btnlabel31", ACTIVITY_LEVEL, openingPage(Tab::operateActive),
       dots(Tab::operateActive), UntilTapped, whileSupplied(Icon::operate)},
      {"onlineIcon", "outPic/ui_onlineIcon.png", "MainMenu.btnlabel32", 0, openingPage(Tab::onlineRewards), {}, Never, whileSupplied(Icon::online), "online.btnlabel1"},
      {"zhuangxiangIcon", "outPic/zhuanXiangIcon.png", "MainMenu.btnlabel33", Level::zhuanpanLevel,
       openingPanel(Open::scene_showZhuanXiangWelfarePanel), {Pop::zhuanXiang}, UntilTapped, whileSupplied(Icon::zhuanXiang)},
      {"combinedIcon", "outPic/ui_combinedIcon.png", "MainMenu.btnlabel34", Level::combinedActiveLevel, openingPage(Tab::combinedActive),
       dots(Tab::combinedActive), UntilTapped, mergedServersState},
      {"newServerGiftIcon", "outPic/newServerGiftIcon.png", "MainMenu.btnlabel35", Level::newServerGift,
       openingPanel(Open::scene_show_newServerGift), {Pop::newServerGift}, UntilTapped, whileSupplied(Icon::newServerGift)},
      {"inviteFriendsIcon", "outPic/ui_InviteFriends.png", "MainMenu.btnlabel36", Level::inviteFriendsLevel,
       openingPanel(Open::scene_showInviteFriendsPanel), {}, UntilTapped, taiWanState},
      {"contactGMIcon", "icon/ui_contactGMIcon.png", "MainMenu.btnlabel37", 0, [] { modules().open(ModuleType::gm); },
       {}, Never, customerServiceState},
  });
}
// clang-format on

MenuIconList availableIcons(const MenuIconList& icons) {
  // The result keeps the order of the list and shares its icons. An icon that is left out loses
  // its tapped flag: if a wheel was tapped, ends and later starts again, its UntilTapped glow
  // returns.
  MenuIconList shown;
  for (auto& icon : icons) {
    if (isAvailable(*icon)) shown.push_back(icon);
    else icon->tapped = false;
  }
  return shown;
}

// Availability is not checked here, so the caller decides by the list it passes whether hidden
// icons count. Dots shared by two icons are added twice.
Dots menuButtonDots(const MenuIconList& menu) {
  Dots dots;
  for (auto& icon : menu)
    if (icon->name != "clubBtn") dots.insert(dots.end(), icon->dots.begin(), icon->dots.end());
  return dots;
}
