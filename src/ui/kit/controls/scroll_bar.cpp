#include "ui/kit/controls/scroll_bar.h"

#include <algorithm>

#include "core/ticks.h"

ScrollBar::ScrollBar(ScrollView& view) : view_(view) {
  frame("icon/ui_sliderIcon.png");
  anchor(0, 0);
  follow();
  ticks().addTick(&ScrollBar::follow, this);
}

void ScrollBar::follow() {
  if (!view_) return;
  float surplus = view_->inner().size().h - view_->size().h, track = view_->size().h - size().h;
  enabled(surplus > 0);
  if (surplus <= 0) return;
  float bottom = std::clamp(-view_->offset().y / surplus, 0.0f, 1.0f);  // 1 = the top of the content is in sight
  position(view_->x() + view_->size().w, view_->y() + bottom * track);
}
