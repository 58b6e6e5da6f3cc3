/*
 * Finds the topmost widget under a finger by walking the scene from front to back, and keeps one
 * entry for each finger until it is lifted. press() chooses the widget, move() may hand the touch
 * to a scrolling view around it, and lift() ends or cancels it. The tap guard can leave a touch
 * without a widget; its entry stays, so that later events of the finger are still matched.
 * Handlers may press, cancel or change the scene, so entries are copied, updated or looked up
 * again around each call.
 */
#include "engine/app/touches.h"

#include <algorithm>

#include "engine/app/app.h"
#include "engine/app/text_input.h"
#include "engine/base/find.h"

Touches& touches() {
  static Touches instance;
  return instance;
}

// --- finding the widget for a touch

Rect Touches::localTouchArea(const Widget& widget) {
  Rect area = widget.touchArea();
  float moreW = std::max(0.f, widget.minTouchSize_.w - area.w), moreH = std::max(0.f, widget.minTouchSize_.h - area.h);
  // The area grows equally on both sides. With a width of 20 and a minimum of 40, it starts 10
  // further left and is 40 wide.
  return {area.x - moreW / 2, area.y - moreH / 2, area.w + moreW, area.h + moreH};
}

bool Touches::isInTouchArea(const Widget& widget, const Affine& transform, Point window) {
  return localTouchArea(widget).contains(widget.cornerTransform(transform).inverse()(window));
}

Widget* Touches::findAt(Node& node, const Affine& parent, Point window) {
  if (!node.isActive()) return nullptr;
  // Must come before the transform and the size are read, because a touch can arrive before the
  // next frame has laid out the node.
  node.updateLayout();
  Affine transform = parent * node.local();
  if (node.clipsChildren()) {
    Size area = node.size();
    // Outside a clipping node, neither the node nor its children can be hit, even where a minimum
    // touch size reaches over the edge.
    if (!Rect{0, 0, area.w, area.h}.contains(node.cornerTransform(transform).inverse()(window))) return nullptr;
  }
  // Children with z of 0 or more lie in front of their parent, the others behind it, so the parent
  // is tested between the two loops. This relies on children_ being sorted by rising z.
  auto child = node.children_.rbegin(), last = node.children_.rend();
  for (; child != last && (*child)->z_ >= 0; ++child)
    if (Widget* widgetInChild = findAt(**child, transform, window)) return widgetInChild;
  auto* widget = dynamic_cast<Widget*>(&node);
  if (widget && widget->touchable_ && isInTouchArea(*widget, transform, window)) return widget;
  for (; child != last; ++child)
    if (Widget* widgetInChild = findAt(**child, transform, window)) return widgetInChild;
  return nullptr;
}

Widget* Touches::widgetAt(Point window) const {
  Scene* scene = app().scene();
  return scene ? findAt(*scene, {}, window) : nullptr;
}

Point Touches::middle(const Widget& widget) { return widget.cornerTransform(widget.toWindow())(widget.touchArea().centre()); }

Rect Touches::touchArea(const Widget& widget) { return widget.cornerTransform(widget.toWindow()).bounds(localTouchArea(widget)); }

bool Touches::isTouchable(const Widget& widget) {
  if (!widget.onScene() || !widget.touchable_) return false;
  for (const Node* node = &widget; node; node = node->parent())
    if (!node->isActive()) return false;
  return true;
}

// --- a touch from press to release

Touches::ActiveTouch* Touches::find(int finger) { return findBy(activeTouches_, finger, &ActiveTouch::finger); }

// Handlers may change activeTouches_, so `active` must not be used after they have run.
void Touches::notifyWidget(ActiveTouch& active, Phase phase) {
  Widget* widget = active.widget.get();
  if (!widget) return;
  Touch touch{phase, active.finger, active.start, active.now};
  bool isOver = phase == Phase::Ended || phase == Phase::Cancelled;
  widget->isPressed_ = !isOver && !active.scrolls && isInTouchArea(*widget, widget->toWindow(), active.now);
  // A count and not a flag, because a handler can cause another notification before it returns.
  ++runningHandlers_;
  if (active.scrolls) widget->onDrag(touch);
  else widget->onTouchEvent(touch);
  --runningHandlers_;
}

void Touches::press(int finger, Point at) {
  // A finger number has at most one entry. If a release was missed, the earlier touch is ended
  // first.
  if (find(finger)) lift(finger);
  Widget* widget = widgetAt(at);
  // Done before the tap guard is asked, so even a touch that it rejects ends text input.
  if (finger != KEY) {
    if (textInput().box() == widget) textInput().keepComposed();
    else textInput().blur();
  }
  if (tapGuard_.isMisdirected(at, widget)) widget = nullptr;
  else tapGuard_.onTouch(at, widget);
  activeTouches_.push_back({finger, widget, false, at, at});
  // A view that accepts a movement of zero takes the touch at once, and the widget under the
  // finger gets no event at all. The innermost such view wins.
  for (Node* node = widget; node; node = node->parent())
    if (auto* view = dynamic_cast<Widget*>(node); view && view->touchable_ && view->takesOverTouch({})) {
      activeTouches_.back().widget = view;
      activeTouches_.back().scrolls = true;
      break;
    }
  notifyWidget(activeTouches_.back(), Phase::Began);
}

void Touches::move(int finger, Point to) {
  ActiveTouch* active = find(finger);
  if (!active || active->now == to) return;
  active->now = to;
  if (!active->scrolls) passToScrollView(*active);
  // passToScrollView() may have run handlers that removed or moved the entry.
  active = find(finger);
  if (active) notifyWidget(*active, Phase::Moved);
}

void Touches::passToScrollView(ActiveTouch& active) {
  for (Node* node = active.widget.get(); node; node = node->parent()) {
    auto* view = dynamic_cast<Widget*>(node);
    if (!view || !view->touchable_ || !view->takesOverTouch(active.now - active.start)) continue;
    // The copy still names the old widget, which gets Cancelled after the entry already belongs to
    // the view. The view then gets its own Began, unless the handler has removed the touch.
    ActiveTouch cancelled = active;
    active.widget = view;
    active.scrolls = true;
    tapGuard_.forgetTap();
    notifyWidget(cancelled, Phase::Cancelled);
    ActiveTouch* passed = find(cancelled.finger);
    if (passed) notifyWidget(*passed, Phase::Began);
    return;
  }
}

void Touches::lift(int finger) {
  ActiveTouch* touch = find(finger);
  if (!touch) return;
  // The entry is removed before the handler runs, so that the handler sees this finger as lifted
  // and can start another touch.
  ActiveTouch lifted = *touch;
  activeTouches_.erase(activeTouches_.begin() + (touch - activeTouches_.data()));
  Widget* widget = lifted.widget.get();
  if (!widget) return;
  // A scrolling view gets Ended wherever the finger is. Other widgets must still be touchable and
  // under the finger; sliding off a button before the release cancels it.
  bool isOnWidget = lifted.scrolls || (isTouchable(*widget) && isInTouchArea(*widget, widget->toWindow(), lifted.now));
  notifyWidget(lifted, isOnWidget ? Phase::Ended : Phase::Cancelled);
}

void Touches::cancelUnreachable() {
  tapGuard_.checkLastTap();
  // Goes by index and reads the size again each time, because a handler may add or remove touches.
  for (size_t i = 0; i < activeTouches_.size(); ++i) {
    Widget* widget = activeTouches_[i].widget.get();
    if (!widget || isTouchable(*widget)) continue;
    ActiveTouch cancelled = activeTouches_[i];
    activeTouches_[i].widget = {};
    notifyWidget(cancelled, Phase::Cancelled);
  }
}

void Touches::cancelAll() {
  tapGuard_.forgetTap();
  // The list is emptied first, so a touch that a handler starts now is not cancelled with the old
  // ones.
  auto cancelled = std::exchange(activeTouches_, {});
  for (auto& touch : cancelled) notifyWidget(touch, Phase::Cancelled);
}

void Touches::turnWheel(Point at, Point steps) {
  for (Node* node = widgetAt(at); node; node = node->parent())
    if (auto* view = dynamic_cast<Widget*>(node); view && view->touchable_ && view->onWheel(steps)) return;
}
