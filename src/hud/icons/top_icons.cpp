#include "hud/icons/top_icons.h"

#include <algorithm>
#include <utility>

#include "core/events/global.h"
#include "core/events/hud.h"
#include "engine/app/app.h"

namespace {
constexpr Point ICON_OFFSET{-74, 0};
// Distances, in points, from the right and the left edge of the window to the middle of the nearest icon. They leave room for the map
// button and the portrait.
constexpr float RIGHT_MARGIN = 180, LEFT_MARGIN = 330;
constexpr float LEFT_MARGIN_BESIDE_TARGET = 596;
constexpr size_t MORE_COLUMNS = 6;  // icons in a line; three lines are enough for all of them
constexpr float MORE_ICON_DISTANCE = 100;
}  // namespace

MoreIconsView::MoreIconsView() : PopUp("moreIconsView"), grid_(make<IconRow>(Point{MORE_ICON_DISTANCE, 0})) {
  closeOnMapChange();
  grid_->setColumns(MORE_COLUMNS, {0, -MORE_ICON_DISTANCE});
  grid_->beforeOpening = [this] { dispose(); };
  auto& area = at<Widget>("iconArea");
  grid_->position(MORE_ICON_DISTANCE / 2, area.size().h - MORE_ICON_DISTANCE / 2 + 6);
  area.add(*grid_);
}

TopIcons::TopIcons() : topRow_(make<IconRow>(ICON_OFFSET)), secondRow_(make<IconRow>(ICON_OFFSET)) {
  auto [width, height] = app().windowSize();
  topRow_->position(width - RIGHT_MARGIN, height - 42);
  secondRow_->position(width - RIGHT_MARGIN, height - 122);
  add(*topRow_);
  add(*secondRow_);
  more_ = std::make_shared<MenuIcon>(
      MenuIcon{"moreIcon", "icon/ui_moreIcon.png", "MainMenu.btnlabel38", 0, [this] { moreView_.open().setIcons(hiddenIcons_); }});
  menuIcons().on(bus(), GlobalEventType::global_systemHour, GlobalEventType::scene_showSkillBtn,
                 GlobalEventType::quickIcon_combinedActiveTimeUpdate);
}

void TopIcons::makeRoomForTarget(bool shown) {
  if (isBesideTarget_ == shown) return;
  isBesideTarget_ = shown;
  update();
}

void TopIcons::update() {
  float leftMargin = isBesideTarget_ ? LEFT_MARGIN_BESIDE_TARGET : LEFT_MARGIN;
  auto maxIcons = static_cast<size_t>(std::max(app().windowSize().w - RIGHT_MARGIN - leftMargin, 0.f) / -ICON_OFFSET.x) + 1;
  MenuIconList top = availableIcons(topIcons_), second = availableIcons(secondIcons_);
  hiddenIcons_.clear();
  more_->dots.clear();
  if (top.size() > maxIcons || second.size() > maxIcons) {
    hideSurplus(top, maxIcons);
    hideSurplus(second, maxIcons - 1);
    second.push_back(more_);
  }
  topRow_->setIcons(top);
  secondRow_->setIcons(second);
  if (moreView_) moreView_->setIcons(hiddenIcons_);
}

void TopIcons::hideSurplus(MenuIconList& row, size_t maxIcons) {
  for (size_t i = maxIcons; i < row.size(); ++i) {
    hiddenIcons_.push_back(row[i]);
    more_->dots.insert(more_->dots.end(), row[i]->dots.begin(), row[i]->dots.end());
  }
  row.resize(std::min(row.size(), maxIcons));
}
