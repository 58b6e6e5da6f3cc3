#include "hud/icons/top_icons.h"

#include <algorithm>
#include <utility>

#include "core/events/global.h"
#include "core/events/hud.h"
#include "engine/app/app.h"

namespace {
constexpr Point TOP_STEP{-74, 0};
// Distances, in points, from the right and the left edge of the window to the middle of the nearest icon. They leave room for the map
// button and the portrait.
constexpr float ROWS_RIGHT = 180, ROWS_LEFT = 330;
constexpr float ROWS_LEFT_BESIDE_TARGET = 596;
constexpr size_t MORE_COLUMNS = 6;  // icons in a line; three lines are enough for all of them
constexpr float MORE_STEP = 100;
}  // namespace

MoreIconsView::MoreIconsView() : PopUp("moreIconsView"), grid_(make<IconRow>(Point{MORE_STEP, 0})) {
  closeWithScene();
  grid_->wrap(MORE_COLUMNS, {0, -MORE_STEP});
  grid_->beforeOpening = [this] { dispose(); };
  auto& area = at<Widget>("iconArea");
  grid_->position(MORE_STEP / 2, area.size().h - MORE_STEP / 2 + 6);
  area.add(*grid_);
}

TopIcons::TopIcons() : topRow_(make<IconRow>(TOP_STEP)), secondRow_(make<IconRow>(TOP_STEP)) {
  auto [width, height] = app().windowSize();
  topRow_->position(width - ROWS_RIGHT, height - 42);
  secondRow_->position(width - ROWS_RIGHT, height - 122);
  add(*topRow_);
  add(*secondRow_);
  more_ = std::make_shared<MenuIcon>(
      MenuIcon{"moreIcon", "icon/ui_moreIcon.png", "MainMenu.btnlabel38", 0, [this] { moreView_.open().setIcons(folded_); }});
  menuIcons().on(bus(), GlobalEventType::global_systemHour, GlobalEventType::scene_showSkillBtn,
                 GlobalEventType::quickIcon_combinedActiveTimeUpdate);
}

void TopIcons::makeRoomForTarget(bool shown) {
  if (std::exchange(besideTarget_, shown) != shown) update();
}

void TopIcons::update() {
  float left = besideTarget_ ? ROWS_LEFT_BESIDE_TARGET : ROWS_LEFT;
  auto room = static_cast<size_t>(std::max(app().windowSize().w - ROWS_RIGHT - left, 0.f) / -TOP_STEP.x) + 1;
  MenuIconList top = onShow(topIcons_), second = onShow(secondIcons_);
  folded_.clear();
  more_->dots.clear();
  if (top.size() > room || second.size() > room) {
    foldAway(top, room);
    foldAway(second, room - 1);
    second.push_back(more_);
  }
  topRow_->setIcons(top);
  secondRow_->setIcons(second);
  if (moreView_) moreView_->setIcons(folded_);
}

void TopIcons::foldAway(MenuIconList& row, size_t room) {
  for (size_t i = room; i < row.size(); ++i) {
    folded_.push_back(row[i]);
    more_->dots.insert(more_->dots.end(), row[i]->dots.begin(), row[i]->dots.end());
  }
  row.resize(std::min(row.size(), room));
}
