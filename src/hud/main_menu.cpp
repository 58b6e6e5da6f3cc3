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
constexpr float CHAT_HALF = 200, CHAT_Y = 14, MENU_HEIGHT = 92;
// Positions of the menu row's first icon relative to the right edge, while the row is hidden and shown.
constexpr float MENU_IN = 600, MENU_OUT = -120;
constexpr Point TEASER{304, 208};  // distance of the preview of the next feature from the upper left corner, beside the task tracker

float width() { return app().windowSize().w; }
float height() { return app().windowSize().h; }

void markTenths(Widget& bar) {
  constexpr int SEGMENTS = 10;
  constexpr float THICK = 2;
  for (int i = 1; i < SEGMENTS; ++i) {
    auto mark = make<Layout>();
    mark->fill(palette::ink);
    mark->size(THICK, bar.size().h);
    mark->position(std::round(width() * static_cast<float>(i) / SEGMENTS - THICK / 2), 0);
    bar.add(*mark, 1);
  }
}

// Starts at the current position, so that a second tap reverses the movement.
void slide(Node& node, float end) {
  constexpr float SPEED = 1800;  // pixels per second
  node.stopActions();
  node.run(moveTo(std::abs(end - node.x()) / SPEED, {end, node.y()}));
}
}  // namespace

MainMenu::MainMenu() {
  add(*pad_);
  add(*chatPanel_);
  chatPanel_->position(width() / 2 - CHAT_HALF, CHAT_Y);
  expBar_->at<Widget>("trough").size(width(), expBar_->size().h);
  expBar_->at<Widget>("expBar").size(width(), expBar_->size().h);
  markTenths(*expBar_);
  add(*expBar_, 2);
  pkBtn_->position(4, 14);
  add(*pkBtn_);
  mapBtn_->position(width() - mapBtn_->size().w - 8, height() - mapBtn_->size().h - 8);
  add(*mapBtn_);
  mainBtns_->position(width() - 40, 60);
  add(*mainBtns_, 1);
  menuBtns_->position(width() + MENU_IN, 60);
  add(*menuBtns_);
  add(*topBtns_);
  openTip_->position(TEASER.x, height() - TEASER.y);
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
  menuIcons().addEventListener(GlobalEventType::hud_factsChanged, &MainMenu::updateIcons, this);
  ticks().addTick(&MainMenu::watchCompanions, this);
  levelUpdate();
}

void MainMenu::attach(Node& child, bool shown, int z) {
  if (!shown) child.detach();
  else if (!child.parent()) add(child, z);
}

void MainMenu::unfoldMenu(bool out) { bus().dispatch(GlobalEventType::scene_showMainMenuBtn, out); }

void MainMenu::showMainMenuBtn(bool out) {
  if (out == std::exchange(globalData.isShowMainmenuBtn, out)) return;
  turnMenuBtn();
  chatPanel_->y(CHAT_Y + (out ? MENU_HEIGHT : 0));
  auto& chatBtn = chatPanel_->at<Widget>("chatBtn");
  chatBtn.y(chatBtnHome_.y - (out ? MENU_HEIGHT : 0));
  slide(chatBtn, chatBtnHome_.x - (out ? chatPanel_->x() : 0));
  slide(*menuBtns_, width() + (out ? MENU_OUT : MENU_IN));
  attach(*pkBtn_, !out);
  bus().dispatch(GlobalEventType::scene_showCopyInfo, !out);
}

void MainMenu::showSkillBtn(bool shown) {
  attach(*mainBtns_, !shown, 1);
  if (shown) unfoldMenu(false);
  else if (!inTown()) unfoldMenu(true);
}

void MainMenu::showRightBtn(bool shown) {
  attach(*topBtns_, shown);
  attach(*mapBtn_, shown);
}

void MainMenu::updateExpBar() {
  auto& player = selfInfo();
  auto& levels = *allTemplates::experienceTemplateList;
  auto *reached = levels.getTemplate(player.level), *next = levels.getTemplate(player.level + 1);
  int64_t step = reached && next ? next->totalExp - reached->totalExp : 0;
  int64_t share = step > 0 ? 100 * (player.exp - reached->totalExp) / step : 0;
  expBar_->percent("expBar", next ? static_cast<float>(share) : 100);
}

void MainMenu::levelUpdate() {
  updateIcons();
  updateExpBar();  // the message with the experience may have arrived before the new level
}

void MainMenu::updateIcons() {
  auto menu = onShow(menuIcons_);
  mainIcons_.front()->dots = dotsInMenu(menu);
  mainBtns_->setIcons(onShow(mainIcons_));
  menuBtns_->setIcons(menu);
  topBtns_->update();
  openTip_->update();
  turnMenuBtn();
}

void MainMenu::watchCompanions() {
  if (std::exchange(companionStages_, selfInfo().companionStages) != selfInfo().companionStages) updateIcons();
}

void MainMenu::turnMenuBtn() { mainBtns_->at<PopIconView>("menuBtn").setOpen(globalData.isShowMainmenuBtn); }
