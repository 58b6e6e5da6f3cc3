/*
 * Passes touches on to the handlers set on a widget, sizes layers to the window and paints the
 * background of layouts.
 */
#include "engine/scene/widget.h"

#include "engine/app/app.h"
#include "engine/draw/canvas.h"

void Widget::dispose() {
  Node::dispose();
  onTouch_ = nullptr;
  onTap_ = nullptr;
}

void Widget::onTouchEvent(const Touch& touch) {
  onTouch_(touch);
  // A cancelled touch reaches onTouch_ but is no tap.
  if (touch.phase == Phase::Ended) onTap_();
}

Rect Widget::touchArea() const {
  Size area = size();
  return {0, 0, area.w, area.h};
}

Layer::Layer() {
  Size window = app().windowSize();
  size(window.w, window.h);
}

void Layout::fill(Colour colour) { fill_ = colour; }

void Layout::draw(Canvas& canvas, const Affine& transform, Colour tint, int opacity) {
  if (fill_.a > 0) canvas.fill(transform, size(), fill_ * tint, opacity);
}
