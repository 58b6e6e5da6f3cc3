#include "hud/icons/icon_table.h"

#include "core/events/activity.h"
#include "core/events/modules.h"
#include "core/events/rank.h"
#include "core/events/social.h"
#include "core/events/welfare.h"
#include "core/global_data.h"
#include "core/modules.h"
#include "core/notice.h"
#include "core/texts.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/server_clock.h"
#include "data/model/tasks/tutorial_info.h"
#include "data/static/hero/new_module_level_config.h"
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

constexpr int ACTIVITY_LEVEL = 20;                       // hero level needed for activities that define none
constexpr int GOODS = 1, MYSTERY = 9, POINTS_MALL = 10;  // pages of the shop
constexpr int MOUNT_KIND = 2, WING_KIND = 3;             // kinds of companions
constexpr int64_t MERGE_SECONDS = 5 * SECONDS_A_DAY;

Model<Facts<ActivityIcon, IconState>> iconFacts{Lasts::allRoles};

// What a tap does:
auto page(int tab) {
  return [tab] { openPage(tab); };
}
auto panel(EventType<> event) {
  return [event] { modules().open(event); };
}
auto shopPage(int page) {
  return [page] { modules().open(ModuleType::shop, page); };
}
auto closingMenu(std::function<void()> open) {
  return [open] {
    closeMainMenu();
    open();
  };
}
void openMount() {
  if (selfInfo().hasMount()) openPage(Tab::rider);
  else notice().tip(texts("MainMenu.text1"));
}

Dots dots(int tab) { return Tab::getDots(Tab::windowOf(tab)); }  // the dots of all pages that the icon leads to

// When an icon is shown:
auto supplied(Icon icon) {
  return [icon] { return menuIcons().ask(icon); };
}
auto owning(size_t kind) {
  return [kind] { return IconState{selfInfo().companionStages[kind] > 0}; };
}
auto announced(int openId) {
  return [openId] { return IconState{models::tutorialInfo->isOpen(openId)}; };
}
IconState whileJustMerged() {
  int64_t now = models::systemDateInfo->getSystemTime(), merged = globalData.combinedTime;
  return {merged != 0 && merged * 1000 < now && now < (merged + MERGE_SECONDS) * 1000};
}
IconState inTaiWan() { return {globalData.isTaiWan()}; }
IconState withCustomerService() { return {(!globalData.isPay || globalData.sources == "pq") && !globalData.isShowSkillBtn}; }
auto withPayment(Icon icon) {
  return [icon] { return globalData.isPay ? menuIcons().ask(icon) : IconState{}; };
}

MenuIconList listOf(std::vector<MenuIcon> rows) {
  MenuIconList icons;
  for (MenuIcon& row : rows) icons.push_back(std::make_shared<MenuIcon>(std::move(row)));
  return icons;
}

}  // namespace

Facts<ActivityIcon, IconState>& menuIcons() { return *iconFacts; }

// clang-format off
MenuIconList mainColumnIcons(std::function<void()> toggleMenu) {
  return listOf({
      {"menuBtn", "icon/ui_menuBtn.png", "MainMenu.btnlabel1", 0, std::move(toggleMenu)},
      {"playerBtn", "icon/mainmenu_btn1.png", "MainMenu.btnlabel2", 0, page(Tab::bag), dots(Tab::bag)},
      {"dailyIcon", "icon/mainmenu_btn7.png", "MainMenu.btnlabel3", Level::dailyLevel, page(Tab::activity),
       dots(Tab::activity)},
      {"warIcon", "icon/mainmenu_rightBtn7.png", "MainMenu.btnlabel4", Level::warLevel, page(Tab::arena),
       dots(Tab::arena)},
      {"worldBossIcon", "icon/mainmenu_rightBtn8.png", "MainMenu.btnlabel5", Level::worldBossLevel, page(Tab::worldBoss),
       dots(Tab::worldBoss), WithDot},
  });
}

MenuIconList menuRowIcons() {
  return listOf({
      {"riderBtn", "icon/mainmenu_btn2.png", "MainMenu.btnlabel6", 0, openMount, dots(Tab::rider), Never, owning(MOUNT_KIND)},
      {"furnaceBtn", "icon/mainmenu_btn3.png", "MainMenu.btnlabel7", Level::furnaceLevel, page(Tab::furnaceStrength),
       dots(Tab::furnaceStrength), Never, announced(NewModule::furnace)},
      {"wingBtn", "icon/mainmenu_btn4.png", "MainMenu.btnlabel8", 0, page(Tab::wing),
       dots(Tab::wing), Never, owning(WING_KIND)},
      {"fabaoBtn", "icon/mainmenu_btn5.png", "MainMenu.btnlabel9", Level::fabaoLevel, page(Tab::fabao), dots(Tab::fabao),
       Never, announced(NewModule::fabao)},
      {"clubBtn", "icon/mainmenu_btn6.png", "MainMenu.btnlabel10", Level::clubLevel, page(Tab::league), dots(Tab::league),
       Never, announced(NewModule::club)},
      {"friendBtn", "icon/mainmenu_btn9.png", "MainMenu.btnlabel11", Level::friendLevel, page(Tab::friend_), dots(Tab::friend_)},
      {"rankBtn", "icon/mainmenu_btn8.png", "MainMenu.btnlabel12", Level::rankLevel, page(Tab::rank)},
      {"setupBtn", "icon/ui_setUpIcon.png", "MainMenu.btnlabel13", 0, [] { modules().open(ModuleType::setting); }},
  });
}

MenuIconList topRowIcons() {
  return listOf({
      {"shopBtn", "icon/mainmenu_rightBtn5.png", "MainMenu.btnlabel14", Level::shopLevel, closingMenu(shopPage(GOODS))},
      {"welfareIcon", "icon/mainmenu_rightBtn2.png", "MainMenu.btnlabel15", 0, closingMenu(page(Tab::welfare)),
       dots(Tab::welfare)},
      {"openIcon", "icon/mainmenu_rightBtn1.png", "MainMenu.btnlabel16", Level::openLevel, closingMenu(page(Tab::open)),
       dots(Tab::open), UntilTapped},
      {"firstIcon", "icon/mainmenu_rightBtn3.png", "MainMenu.btnlabel19", Level::firstLevel, panel(Open::online_firstPanel),
       {}, Never, withPayment(Icon::first)},
      {"addUpIcon", "icon/mainmenu_rightBtn4.png", "MainMenu.btnlabel20", Level::firstLevel, panel(Open::online_addUpPanel),
       {}, Never, withPayment(Icon::addUp)},
      {"zhuanpanIcon", "icon/ui_zhuangpanIcon.png", "MainMenu.btnlabel21", Level::zhuanpanLevel, page(Tab::zhuanpan),
       {}, UntilTapped, supplied(Icon::zhuanpan)},
      {"washGoldIcon", "outPic/washGold.png", "MainMenu.btnlabel22", ACTIVITY_LEVEL, panel(Open::scene_showWashGoldPanel),
       {Pop::wash}, UntilTapped, supplied(Icon::washGold)},
      {"integralMall", "outPic/integralMall.png", "MainMenu.btnlabel23", ACTIVITY_LEVEL, shopPage(POINTS_MALL),
       {}, UntilTapped, supplied(Icon::integralMall)},
      {"doubleEleven", "outPic/doubleElevenicon.png", "MainMenu.btnlabel24", ACTIVITY_LEVEL, panel(Open::scene_show_doubleEleven),
       {Pop::doubleEleven}, Always, supplied(Icon::doubleEleven)},
      {"zhuanpan3Icon", "outPic/zhuanpan3.png", "MainMenu.btnlabel25", Level::zhuanpanLevel, page(Tab::zhuanpan3),
       dots(Tab::zhuanpan3), UntilTapped, supplied(Icon::zhuanpan3)},
      {"consumenGiftIcon", "outPic/consumeGiftIcon.png", "MainMenu.btnlabel26", Level::zhuanpanLevel, page(Tab::consumenGift),
       dots(Tab::consumenGift), UntilTapped, supplied(Icon::consumenGift)},
      {"crossRechargeIcon", "outPic/crossRechargeIcon.png", "MainMenu.btnlabel27", Level::cressRechargeRankLevel,
       page(Tab::rankCrossRecharge), {}, UntilTapped, supplied(Icon::crossRecharge)},
      {"flowerRankIcon", "outPic/flower_rank_icon.png", "MainMenu.btnlabel28", Level::lirevanLevel, panel(Open::scene_showFlowerRankPanel),
       {}, UntilTapped, supplied(Icon::flowerRank)},
      {"yanhuaRankIcon", "outPic/yanhua_rank_icon.png", "MainMenu.btnlabel29", Level::lirevanLevel, panel(Open::scene_showYanhuaRankPanel),
       {}, UntilTapped, supplied(Icon::yanhuaRank)},
  });
}

MenuIconList secondRowIcons() {
  return listOf({
      {"shenmiShopIcon", "icon/mysticalShopIcon.png", "MainMenu.btnlabel17", Level::shenMiShopLevel, shopPage(MYSTERY),
       {Pop::shenmiShop}, WithDot},
      {"boxIcon", "icon/mainmenu_rightBtn6.png", "MainMenu.btnlabel18", Level::boxLevel, page(Tab::box), dots(Tab::box), FromTwo},
      {"sevenDayIcon", "outPic/sevenDay.png", "MainMenu.btnlabel30", ACTIVITY_LEVEL, panel(Open::scene_showSevenDayPanel),
       {Pop::sevenDay}, UntilTapped, supplied(Icon::sevenDay)},
      {"operateIcon", "outPic/operateActive.png", "MainMenu.btnlabel31", ACTIVITY_LEVEL, page(Tab::operateActive),
       dots(Tab::operateActive), UntilTapped, supplied(Icon::operate)},
      {"onlineIcon", "outPic/ui_onlineIcon.png", "MainMenu.btnlabel32", 0, page(Tab::onlineRewards), {}, Never, supplied(Icon::online), "online.btnlabel1"},
      {"zhuangxiangIcon", "outPic/zhuanXiangIcon.png", "MainMenu.btnlabel33", Level::zhuanpanLevel,
       panel(Open::scene_showZhuanXiangWelfarePanel), {Pop::zhuanXiang}, UntilTapped, supplied(Icon::zhuanXiang)},
      {"combinedIcon", "outPic/ui_combinedIcon.png", "MainMenu.btnlabel34", Level::combinedActiveLevel, page(Tab::combinedActive),
       dots(Tab::combinedActive), UntilTapped, whileJustMerged},
      {"newServerGiftIcon", "outPic/newServerGiftIcon.png", "MainMenu.btnlabel35", Level::newServerGift,
       panel(Open::scene_show_newServerGift), {Pop::newServerGift}, UntilTapped, supplied(Icon::newServerGift)},
      {"inviteFriendsIcon", "outPic/ui_InviteFriends.png", "MainMenu.btnlabel36", Level::inviteFriendsLevel,
       panel(Open::scene_showInviteFriendsPanel), {}, UntilTapped, inTaiWan},
      {"contactGMIcon", "icon/ui_contactGMIcon.png", "MainMenu.btnlabel37", 0, [] { modules().open(ModuleType::gm); },
       {}, Never, withCustomerService},
  });
}
// clang-format on

MenuIconList onShow(const MenuIconList& icons) {
  MenuIconList shown;
  for (auto& icon : icons) {
    if (selfInfo().level >= icon->level && (!icon->state || icon->state().shown)) shown.push_back(icon);
    else icon->tapped = false;
  }
  return shown;
}

Dots dotsInMenu(const MenuIconList& menu) {
  Dots dots;
  for (auto& icon : menu)
    if (icon->name != "clubBtn") dots.insert(dots.end(), icon->dots.begin(), icon->dots.end());
  return dots;
}
