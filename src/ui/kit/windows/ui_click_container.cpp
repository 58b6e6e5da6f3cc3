#include "ui/kit/windows/ui_click_container.h"

#include <algorithm>

#include "core/global_manager.h"
#include "engine/app/app.h"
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
  localZOrder_ += 2;
  items_.push_back(view);
  if (look.centred) view.position((size().w - view.size().w) / 2, (size().h - view.size().h) / 2);
  add(view, localZOrder_);
  background_->z(localZOrder_ - 1);
  layers().tipContainer->add(*this);
  toFront();  // above a loading screen that came in between
  if (look.dimmed) {
    if (blackLayer_ == 0) blackLayer_ = items_.size();
    background_->opacity(DIMMED);
  }
}

void UIClickContainer::close(PopUp& view) {
  auto at = std::find(items_.begin(), items_.end(), &view);
  if (at == items_.end()) return;
  items_.erase(at);
  view.detach();
  if (blackLayer_ > items_.size()) {
    blackLayer_ = 0;
    background_->opacity(0);
  }
  localZOrder_ = items_.empty() ? 0 : items_.back()->z();
  background_->z(localZOrder_ - 1);
  if (items_.empty()) detach();
}

PopUp* UIClickContainer::top() const { return items_.empty() ? nullptr : items_.back().get(); }
