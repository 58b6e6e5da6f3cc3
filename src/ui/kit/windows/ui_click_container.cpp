#include "ui/kit/windows/ui_click_container.h"

#include <algorithm>

#include "core/global_manager.h"
#include "engine/app/app.h"
#include "engine/app/touches.h"
#include "engine/scene/sprite.h"
#include "ui/kit/windows/container_manager.h"

namespace {
constexpr int DIMMED = 200;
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
  auto place = items_.end();
  while (look.belowQuestions && place != items_.begin() && std::prev(place)->view->comesByItself()) --place;
  items_.insert(place, {view, look.dimmed});
  if (look.centred) view.position((size().w - view.size().w) / 2, (size().h - view.size().h) / 2);
  add(view);
  for (int z = 0; auto& item : items_) item.view->z(z += 2);
  placeShade();
  layers().tipContainer->add(*this);
  toFront();  // above a loading screen that has opened since the previous pop-up
}

void UIClickContainer::reveal(PopUp& view) {
  view.enabled(true);
  placeShade();
  touches().changes(view);
}

void UIClickContainer::close(PopUp& view) {
  auto at = std::ranges::find(items_, &view, [](auto& item) { return item.view.get(); });
  if (at == items_.end()) return;
  items_.erase(at);
  if (layers().hasPage()) touches().changes(view);  // an open page ignores touches for a moment; on the map, the player can act immediately
  view.detach();
  items_.empty() ? detach() : placeShade();
}

// Puts the shade directly below the topmost pop-up, so that only this one can be touched.
void UIClickContainer::placeShade() {
  background_->z(top()->z() - 1);
  bool dimmed = std::ranges::any_of(items_, [](auto& item) { return item.dimmed && item.view->enabled(); });
  background_->opacity(dimmed ? DIMMED : 0);
}

PopUp* UIClickContainer::top() const { return items_.empty() ? nullptr : items_.back().view.get(); }
