#include "hud/main_menu.h"

#include <cmath>

#include "core/events/hud.h"
#include "core/events/player.h"
#include "core/events/scene.h"
#include "core/global_data.h"
#include "core/module_type.h"
#include "core/modules.h"
#include "core/notice.h"
#include "core/texts.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/hero/experience_template.h"
#include "data/static/hero/new_module_level_config.h"
#include "data/static/world/map_template.h"
#include "engine/app/app.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/menus/close_main_menu.h"
#include "ui/panel_tab.h"

using namespace NewModuleLevelConfig;
using namespace PanelTab;

namespace {
constexpr int GOODS = 1, MYSTERY = 9;  // pages of the shop
constexpr float CHAT_HALF = 200, SLIDE = 30;
constexpr float MENU_IN = 600, MENU_OUT = -120;  // of the first icon of the menu row, from the right edge

float width() { return app().windowSize().w; }
float height() { return app().windowSize().h; }
std::string caption(int icon) { return texts("MainMenu.btnlabel" + std::to_string(icon)); }

void openMount() {
  if (selfInfo().hasMount()) openWindow(tab4);
  else notice().tip(texts("MainMenu.text1"));
}

std::function<void()> afterClosingMenu(void (*open)()) {
  return [open] {
    closeMainMenu();
    open();
  };
}
}  // namespace

MainMenu::MainMenu() {
  add(*pad_);
  add(*chatPanel_);
  chatPanel_->position(width() / 2 - CHAT_HALF, 14);
  expBar_->at<Widget>("trough").size(width(), expBar_->size().h);
  expBar_->at<Widget>("expBar").size(width(), expBar_->size().h);
  add(*expBar_, 2);
  pkBtn_->position(4, 14);
  add(*pkBtn_);
  mapBtn_->position(width() - mapBtn_->size().w - 8, height() - mapBtn_->size().h - 8);
  add(*mapBtn_);
  mainBtns_->position(width() - 40, 60);
  add(*mainBtns_, 1);
  menuBtns_->position(width() + MENU_IN, 60);
  add(*menuBtns_);
  topBtns_->position(width() - 180, height() - 42);
  add(*topBtns_);
  secondBtns_->position(width() - 180, height() - 122);
  add(*secondBtns_);
  addMainButtons();
  addMenuButtons();
  addTopButtons();

  auto& player = *models::selfPlayerInfo;
  player.addEventListener(GlobalEventType::playerInfo_exp, &MainMenu::updateExpBar, this);
  player.addEventListener(GlobalEventType::playerInfo_level, &MainMenu::levelUpdate, this);
  bus().addEventListener(GlobalEventType::playerInfo_selfInfo, &MainMenu::levelUpdate, this);
  bus().addEventListener(GlobalEventType::scene_showMainMenuBtn, &MainMenu::showMainMenuBtn, this);
  bus().addEventListener(GlobalEventType::scene_showSkillBtn, &MainMenu::showSkillBtn, this);
  bus().addEventListener(GlobalEventType::scene_showRightBtn, &MainMenu::showRightBtn, this);
  bus().addEventListener(GlobalEventType::scene_reConnect, &MainMenu::closeMenu, this);
  levelUpdate();
}

void MainMenu::addMainButtons() {
  menuBtn_ = mainBtns_->addIcon({"menuBtn", "icon/ui_menuBtn.png", caption(1), 0, [this] { showMainMenuBtn(!isOut_); }});
  menuBtn_->setOpen(false);
  mainBtns_->addIcon({"playerBtn", "icon/mainmenu_btn1.png", caption(2), 0, [] { openWindow(tab1); }});
  mainBtns_->addIcon({"dailyIcon", "icon/mainmenu_btn7.png", caption(3), dailyLevel, [] { openWindow(tabDaily); }});
  mainBtns_->addIcon({"warIcon", "icon/mainmenu_rightBtn7.png", caption(4), warLevel, [] { openWindow(arenaTab); }});
  mainBtns_->addIcon({"worldBossIcon", "icon/mainmenu_rightBtn8.png", caption(5), worldBossLevel, [] { openWindow(worldBossTab); }});
}

void MainMenu::addMenuButtons() {
  menuBtns_->addIcon({"riderBtn", "icon/mainmenu_btn2.png", caption(6), riderLevel, openMount});
  menuBtns_->addIcon({"furnaceBtn", "icon/mainmenu_btn3.png", caption(7), furnaceLevel, [] { openWindow(furnace); }});
  menuBtns_->addIcon({"wingBtn", "icon/mainmenu_btn4.png", caption(8), wingLevel, [] { openWindow(tab2); }});
  menuBtns_->addIcon({"fabaoBtn", "icon/mainmenu_btn5.png", caption(9), fabaoLevel, [] { openWindow(tab6); }});
  menuBtns_->addIcon({"clubBtn", "icon/mainmenu_btn6.png", caption(10), clubLevel,
                      [] { openWindow(models::selfPlayerInfo->uniteId == 0 ? leagueListTab : leagueTab); }});
  menuBtns_->addIcon({"friendBtn", "icon/mainmenu_btn9.png", caption(11), friendLevel, [] { openWindow(tab3); }});
  menuBtns_->addIcon({"rankBtn", "icon/mainmenu_btn8.png", caption(12), rankLevel, [] { openWindow(tabRank); }});
  menuBtns_->addIcon({"setupBtn", "icon/ui_setUpIcon.png", caption(13), 0, [] { modules().open(ModuleType::setting); }});
}

void MainMenu::addTopButtons() {
  topBtns_->addIcon({"shopBtn", "icon/mainmenu_rightBtn5.png", caption(14), shopLevel,
                     afterClosingMenu([] { modules().open(ModuleType::shop, GOODS); })});
  topBtns_->addIcon({"welfareIcon", "icon/mainmenu_rightBtn2.png", caption(15), 0, afterClosingMenu([] { openWindow(welfareTab); })});
  topBtns_->addIcon({"openIcon", "icon/mainmenu_rightBtn1.png", caption(16), openLevel, afterClosingMenu([] { openWindow({open}); })});
  secondBtns_->addIcon(
      {"shenmiShopIcon", "icon/mysticalShopIcon.png", caption(17), shenMiShopLevel, [] { modules().open(ModuleType::shop, MYSTERY); }});
  secondBtns_->addIcon({"boxIcon", "icon/mainmenu_rightBtn6.png", caption(18), boxLevel, [] { openWindow(tabBox); }});
}

void MainMenu::attach(Node& child, bool shown, int z) {
  if (!shown) child.detach();
  else if (!child.parent()) add(child, z);
}

void MainMenu::showMainMenuBtn(bool out) {
  globalData.isShowMainmenuBtn = out;  // others set it too, before they ask
  if (out == isOut_) return;
  isOut_ = out;
  menuBtn_->setOpen(out);
  slide(chatSlide_, *chatPanel_, out ? 0 : width() / 2 - CHAT_HALF);
  slide(menuSlide_, *menuBtns_, width() + (out ? MENU_OUT : MENU_IN));
  attach(*pkBtn_, !out);
  bus().dispatch(GlobalEventType::scene_showCopyInfo, !out);
}

// From where it is, so that a second tap turns it round on its way.
void MainMenu::slide(PropController& motion, Node& node, float end) {
  float way = end - node.x();
  motion.setInfo({{.target = node, .type = PropInfo::X, .start = node.x(), .end = end, .speed = std::copysign(SLIDE, way)}});
  if (way != 0) motion.pStart();
}

void MainMenu::showSkillBtn(bool shown) {
  attach(*mainBtns_, !shown, 1);
  if (shown) showMainMenuBtn(false);
  else if (!inTown()) showMainMenuBtn(true);
}

void MainMenu::showRightBtn(bool shown) {
  attach(*topBtns_, shown);
  attach(*secondBtns_, shown);
  attach(*mapBtn_, shown);
}

void MainMenu::updateExpBar() {
  auto& player = *models::selfPlayerInfo;
  auto& levels = *allTemplates::experienceTemplateList;
  auto *reached = levels.getTemplate(player.level), *next = levels.getTemplate(player.level + 1);
  int64_t step = reached && next ? next->totalExp - reached->totalExp : 0;
  int64_t share = step > 0 ? 100 * (player.exp - reached->totalExp) / step : 0;
  expBar_->percent("expBar", next ? static_cast<float>(share) : 100);
}

void MainMenu::levelUpdate() {
  int level = models::selfPlayerInfo->level;
  for (IconRow* row : {mainBtns_.get(), menuBtns_.get(), topBtns_.get(), secondBtns_.get()}) row->layout(level);
  updateExpBar();  // the message with the experience may have come first
}
