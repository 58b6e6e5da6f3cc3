/*
 * Keeps a slider beside a scrolling view by working out its position from the view's offset again
 * on every tick.
 */
#include "ui/kit/controls/scroll_bar.h"

#include <algorithm>

#include "core/ticks.h"

ScrollBar::ScrollBar(ScrollView& view) : view_(view) {
  frame("icon/ui_sliderIcon.png");
  anchor(0, 0);
  followView();
  ticks().addTick(&ScrollBar::followView, this);
}

void ScrollBar::followView() {
  if (!view_) return;
  float hiddenHeight = view_->inner().size().h - view_->size().h;
  float trackHeight = view_->size().h - size().h;
  enabled(hiddenHeight > 0);
  if (hiddenHeight <= 0) return;
  // With 400 points hidden and an offset of -100, the part is 0.25, so the bar sits a quarter of
  // the way up its track.
  float scrolledPart = std::clamp(-view_->offset().y / hiddenHeight, 0.0f, 1.0f);  // 1 = the top of the content is in sight
  position(view_->x() + view_->size().w, view_->y() + scrolledPart * trackHeight);
}
