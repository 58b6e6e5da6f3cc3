/*
 * Lays out the widgets over the map once and then moves, attaches or detaches them as events
 * arrive. Requests to open or close the menu row travel over the bus and come back to
 * showMainMenuBtn, which moves the widgets and records the state in globalData.isShowMainmenuBtn.
 * Changes of level, supplied values, opened modules or companions all end in updateIcons, which
 * filters the icon lists anew and hands them to the rows.
 */
#include "hud/main_menu.h"

#include <cmath>

#include "core/events/hud.h"
#include "core/events/icons.h"
#include "core/events/player.h"
#include "core/events/scene.h"
#include "core/events/tutorial.h"
#include "core/global_data.h"
#include "core/ticks.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/tasks/tutorial_info.h"
#include "data/static/hero/experience_template.h"
#include "data/static/world/map_template.h"
#include "engine/app/app.h"
#include "ui/kit/palette.h"

namespace {
constexpr float CHAT_HALF_WIDTH = 200, CHAT_Y = 14, MENU_HEIGHT = 92;
// Positions of the menu row's first icon relative to the right edge, while the row is hidden and shown.
constexpr float HIDDEN_MENU_X = 600, SHOWN_MENU_X = -120;
constexpr Point OPEN_TIP_OFFSET{304, 208};  // distance from the upper left corner, beside the task tracker

float width() { return app().windowSize().w; }
float height() { return app().windowSize().h; }

void addSegmentMarks(Widget& bar) {
  constexpr int SEGMENTS = 10;
  constexpr float MARK_WIDTH = 2;
  for (int i = 1; i < SEGMENTS; ++i) {
    auto mark = make<Layout>();
    mark->fill(palette::ink);
    mark->size(MARK_WIDTH, bar.size().h);
    // Centres the mark on its tenth of the window's width: with a width of 1000, the first mark
    // starts at 100 - 1 = 99 and covers 99 to 101.
    mark->position(std::round(width() * static_cast<float>(i) / SEGMENTS - MARK_WIDTH / 2), 0);
    bar.add(*mark, 1);
  }
}

// Starts at the current position, so that a second tap reverses the movement.
void slideTo(Node& node, float end) {
  constexpr float PIXELS_PER_SECOND = 1800;
  node.stopActions();
  // The duration follows from the distance, so the speed is constant: the menu row travels 600 +
  // 120 = 720 pixels in 0.4 seconds, and less if it turns back halfway.
  node.run(moveTo(std::abs(end - node.x()) / PIXELS_PER_SECOND, {end, node.y()}));
}
}  // namespace

MainMenu::MainMenu() {
  add(*pad_);
  add(*chatPanel_);
  chatPanel_->position(width() / 2 - CHAT_HALF_WIDTH, CHAT_Y);
  expBar_->at<Widget>("trough").size(width(), expBar_->size().h);
  expBar_->at<Widget>("expBar").size(width(), expBar_->size().h);
  addSegmentMarks(*expBar_);
  add(*expBar_, 2);
  pkBtn_->position(4, 14);
  add(*pkBtn_);
  mapBtn_->position(width() - mapBtn_->size().w - 8, height() - mapBtn_->size().h - 8);
  add(*mapBtn_);
  mainBtns_->position(width() - 40, 60);
  add(*mainBtns_, 1);
  menuBtns_->position(width() + HIDDEN_MENU_X, 60);
  add(*menuBtns_);
  add(*topBtns_);
  openTip_->position(OPEN_TIP_OFFSET.x, height() - OPEN_TIP_OFFSET.y);
  add(*openTip_);

  auto& player = selfInfo();
  player.addEventListener(GlobalEventType::playerInfo_exp, &MainMenu::updateExpBar, this);
  player.addEventListener(GlobalEventType::playerInfo_level, &MainMenu::levelUpdate, this);
  bus().addEventListener(GlobalEventType::playerInfo_selfInfo, &MainMenu::levelUpdate, this);
  bus().addEventListener(GlobalEventType::scene_showMainMenuBtn, &MainMenu::showMainMenuBtn, this);
  bus().addEventListener(GlobalEventType::scene_showSkillBtn, &MainMenu::showSkillBtn, this);
  bus().addEventListener(GlobalEventType::scene_showRightBtn, &MainMenu::showRightBtn, this);
  bus().addEventListener(GlobalEventType::scene_reConnect, &MainMenu::closeMenu, this);
  models::tutorialInfo->addEventListener(GlobalEventType::tutorial_moduleOpened, &MainMenu::updateIcons, this);
  menuIcons().addEventListener(GlobalEventType::hud_suppliedValuesChanged, &MainMenu::updateIcons, this);
  ticks().addTick(&MainMenu::checkCompanions, this);
  // Fills the icon rows and the experience bar from the present data, without waiting for a first
  // event.
  levelUpdate();
}

// Can be called repeatedly with the same value, because a child that has a parent is not added
// again. The members' references keep a detached widget alive.
void MainMenu::attach(Node& child, bool shown, int z) {
  if (!shown) child.detach();
  else if (!child.parent()) add(child, z);
}

void MainMenu::openMenuRow(bool open) { bus().dispatch(GlobalEventType::scene_showMainMenuBtn, open); }

void MainMenu::showMainMenuBtn(bool open) {
  // Several senders may ask for the state that is already set; the widgets then stay as they are.
  if (globalData.isShowMainmenuBtn == open) return;
  globalData.isShowMainmenuBtn = open;
  updateMenuButton();
  chatPanel_->y(CHAT_Y + (open ? MENU_HEIGHT : 0));
  auto& chatBtn = chatPanel_->at<Widget>("chatBtn");
  // The button is a child of the panel that has just moved up, so it is lowered by the same amount
  // and keeps its height on the screen.
  chatBtn.y(chatBtnPosition_.y - (open ? MENU_HEIGHT : 0));
  // The target is relative to the panel. In a window 1280 wide the panel is at x = 440, so
  // subtracting 440 puts the button as far from the window's left edge as it normally is from the
  // panel's.
  slideTo(chatBtn, chatBtnPosition_.x - (open ? chatPanel_->x() : 0));
  slideTo(*menuBtns_, width() + (open ? SHOWN_MENU_X : HIDDEN_MENU_X));
  attach(*pkBtn_, !open);
  bus().dispatch(GlobalEventType::scene_showCopyInfo, !open);
}

void MainMenu::showSkillBtn(bool shown) {
  attach(*mainBtns_, !shown, 1);
  // Showing the skill bar always closes the menu row. Hiding it opens the row only outside towns,
  // where the corner would otherwise offer just the main column.
  if (shown) openMenuRow(false);
  else if (!inTown()) openMenuRow(true);
}

void MainMenu::showRightBtn(bool shown) {
  attach(*topBtns_, shown);
  attach(*mapBtn_, shown);
}

void MainMenu::updateExpBar() {
  auto& player = selfInfo();
  auto& levels = *allTemplates::experienceTemplateList;
  auto* reached = levels.getTemplate(player.level);
  auto* next = levels.getTemplate(player.level + 1);
  bool isKnown = reached && next;
  int64_t needed = isKnown ? next->totalExp - reached->totalExp : 0;
  // With 1000 as the total for this level, 1500 for the next and 1200 reached, this gives 100 *
  // 200 / 500 = 40. Fractions are cut off.
  int64_t percent = needed > 0 ? 100 * (player.exp - reached->totalExp) / needed : 0;
  // Without a template for the next level the bar is full; if only the present level's is absent,
  // it is empty.
  expBar_->showPercent("expBar", next ? static_cast<float>(percent) : 100);
}

void MainMenu::levelUpdate() {
  updateIcons();
  updateExpBar();  // the message with the experience may have arrived before the new level
}

void MainMenu::updateIcons() {
  auto menu = availableIcons(menuIcons_);
  // Uses the filtered list, so icons that are not available add no dots to the menu button.
  mainIcons_.front()->dots = menuButtonDots(menu);
  mainBtns_->setIcons(availableIcons(mainIcons_));
  menuBtns_->setIcons(menu);
  topBtns_->update();
  openTip_->update();
  updateMenuButton();
}

void MainMenu::checkCompanions() {
  // Compared on every tick, while the icons are rebuilt only after a difference.
  if (companionStages_ == selfInfo().companionStages) return;
  companionStages_ = selfInfo().companionStages;
  updateIcons();
}

void MainMenu::updateMenuButton() { mainBtns_->at<PopIconView>("menuBtn").setOpen(globalData.isShowMainmenuBtn); }
