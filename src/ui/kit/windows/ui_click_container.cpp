/*
 * Keeps open pop-ups in one stack above a single full-screen shade. items_ runs from the bottom to
 * the top, and both the z values and the place of the shade are derived from it, so every change
 * to the stack that leaves a pop-up in it ends with placeShade(). The container hangs in the tip
 * layer while it holds pop-ups and detaches itself when the last one is closed.
 */
#include "ui/kit/windows/ui_click_container.h"

#include <algorithm>

#include "core/global_manager.h"
#include "engine/app/app.h"
#include "engine/app/touches.h"
#include "engine/base/find.h"
#include "engine/scene/sprite.h"
#include "ui/kit/windows/container_manager.h"

namespace {
constexpr int SHADE_OPACITY = 200;
}

UIClickContainer::UIClickContainer() : background_(make<ImageView>()) {
  auto [width, height] = app().windowSize();
  size(width, height);
  background_->name("shade");
  background_->frame("board/ui_board5.png");
  background_->slice({5, 4, 2, 2});
  background_->anchor(0, 0);
  background_->size(width, height);
  background_->opacity(0);
  background_->touchable(true);
  background_->onTap([this] {
    if (PopUp* view = top()) view->hideFormClickContainer();
  });
  add(*background_);
}

void UIClickContainer::addItem(PopUp& view, StackLook look) {
  if (view.parent()) return;
  // Walks down from the top past the pop-ups whose canOpenByItself() is true and stops at the
  // first other one: with [A, Q1, Q2], where only Q1 and Q2 return true, the result is [A, new,
  // Q1, Q2].
  auto insertBefore = items_.end();
  while (look.belowQuestions && insertBefore != items_.begin() && std::prev(insertBefore)->view->canOpenByItself()) --insertBefore;
  items_.insert(insertBefore, {view, look.dimmed});
  if (look.centred) view.position((size().w - view.size().w) / 2, (size().h - view.size().h) / 2);
  add(view);
  // Steps of 2 keep one z value free below each pop-up: if the topmost has 4, the shade gets 3 and
  // the next pop-up stays at 2.
  for (auto [number, item] : numbered(items_)) item.view->z(2 * number);  // leaves room for the shade
  placeShade();
  layers().tipContainer->add(*this);
  moveToFront();  // above a loading screen that has opened since the previous pop-up
}

void UIClickContainer::reveal(PopUp& view) {
  view.enabled(true);
  placeShade();
  touches().onWindowChange(view);
}

void UIClickContainer::close(PopUp& view) {
  // Compares addresses. A pop-up that is not in the stack, such as one closed before, changes
  // nothing.
  auto at = std::ranges::find(items_, &view, [](auto& item) { return item.view.get(); });
  if (at == items_.end()) return;
  items_.erase(at);
  if (layers().hasPage()) touches().onWindowChange(view, Touches::LATE_TOUCH_MS);  // on the map, the player can act immediately
  view.detach();
  if (items_.empty()) detach();
  else placeShade();
}

// Puts the shade directly below the topmost pop-up, so that only this one can be touched.
void UIClickContainer::placeShade() {
  // Needs a non-empty stack, because top() returns nullptr otherwise.
  background_->z(top()->z() - 1);
  // One visible pop-up that wants dimming is enough, even if it is not the topmost. Otherwise the
  // shade stays in place, but fully transparent.
  bool isDimmed = std::ranges::any_of(items_, [](auto& item) { return item.dimmed && item.view->enabled(); });
  background_->opacity(isDimmed ? SHADE_OPACITY : 0);
}

PopUp* UIClickContainer::top() const { return items_.empty() ? nullptr : items_.back().view.get(); }
