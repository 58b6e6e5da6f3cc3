#include "hud/icons/top_icons.h"

#include <algorithm>
#include <utility>

#include "core/events/global.h"
#include "core/events/hud.h"
#include "engine/app/app.h"
#include "engine/base/find.h"

namespace {
constexpr Point ICON_OFFSET{-74, 0};
// Distances, in points, from the right and the left edge of the window to the middle of the nearest icon. They leave room for the map
// button and for the portraits of the hero and of a target.
constexpr float RIGHT_MARGIN = 180, LEFT_MARGIN = 596;
constexpr size_t MORE_COLUMNS = 6;  // icons in a line; three lines are enough for all of them
constexpr float MORE_ICON_DISTANCE = 100;

bool offersReward(const MenuIcon& icon) {  // now, or when its countdown ends
  auto state = icon.state ? icon.state() : IconState{};
  return state.secondsLeft > 0 || (state.canClaim && !state.needsPayment);
}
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
  auto openMore = [this] { moreView_.open().setIcons(hiddenIcons_); };
  more_ = std::make_shared<MenuIcon>(
      MenuIcon{"moreIcon", "icon/ui_moreIcon.png", "MainMenu.btnlabel38", 0, openMore, {}, MenuIcon::UntilTapped});
  menuIcons().on(bus(), GlobalEventType::global_systemHour, GlobalEventType::scene_showSkillBtn,
                 GlobalEventType::quickIcon_combinedActiveTimeUpdate);
}

void TopIcons::update() {
  auto maxIcons = static_cast<size_t>(std::max(app().windowSize().w - RIGHT_MARGIN - LEFT_MARGIN, 0.f) / -ICON_OFFSET.x) + 1;
  MenuIconList top = availableIcons(topIcons_), second = availableIcons(secondIcons_);
  auto previouslyHidden = std::exchange(hiddenIcons_, {});
  more_->dots.clear();
  if (top.size() > maxIcons || second.size() > maxIcons) {
    hideSurplus(top, maxIcons);
    hideSurplus(second, maxIcons - 1);
    second.push_back(more_);
  }
  auto isNew = [&](auto& icon) { return !icon->tapped && !contains(previouslyHidden, icon); };
  if (std::ranges::any_of(hiddenIcons_, isNew)) more_->tapped = false;
  topRow_->setIcons(top);
  secondRow_->setIcons(second);
  if (moreView_) moreView_->setIcons(hiddenIcons_);
}

// Hides the last icons of a row, except those that offer a reward.
void TopIcons::hideSurplus(MenuIconList& row, size_t maxIcons) {
  auto firstOfRow = std::ssize(hiddenIcons_);
  for (auto at = row.end(); at != row.begin() && row.size() > maxIcons;) {
    --at;
    if (offersReward(**at)) continue;
    hiddenIcons_.insert(hiddenIcons_.begin() + firstOfRow, *at);  // in the order of the row
    more_->dots.insert(more_->dots.end(), (*at)->dots.begin(), (*at)->dots.end());
    at = row.erase(at);
  }
}
