#include "engine/app/touches.h"

#include <algorithm>

#include "engine/app/app.h"
#include "engine/app/text_input.h"

Touches& touches() {
  static Touches all;
  return all;
}

// --- finding the widget for a touch

Rect Touches::ownArea(const Widget& widget) {
  Rect area = widget.touchArea();
  float moreW = std::max(0.f, widget.touchRoom_.w - area.w), moreH = std::max(0.f, widget.touchRoom_.h - area.h);
  return {area.x - moreW / 2, area.y - moreH / 2, area.w + moreW, area.h + moreH};
}

bool Touches::covers(const Widget& widget, const Affine& own, Point window) {
  return ownArea(widget).holds(widget.corner(own).inverse()(window));
}

Widget* Touches::hit(Node& node, const Affine& parent, Point window) {
  if (!node.live()) return nullptr;
  node.settle();
  Affine own = parent * node.local();
  if (node.clipsChildren()) {
    Size area = node.size();
    if (!Rect{0, 0, area.w, area.h}.holds(node.corner(own).inverse()(window))) return nullptr;
  }
  auto child = node.children_.rbegin(), last = node.children_.rend();
  for (; child != last && (*child)->z_ >= 0; ++child)
    if (Widget* found = hit(**child, own, window)) return found;
  auto* widget = dynamic_cast<Widget*>(&node);
  if (widget && widget->touchable_ && covers(*widget, own, window)) return widget;
  for (; child != last; ++child)
    if (Widget* found = hit(**child, own, window)) return found;
  return nullptr;
}

Widget* Touches::under(Point window) const {
  Scene* scene = app().scene();
  return scene ? hit(*scene, {}, window) : nullptr;
}

Point Touches::middle(const Widget& widget) { return widget.corner(widget.toWindow())(widget.touchArea().centre()); }

Rect Touches::area(const Widget& widget) { return widget.corner(widget.toWindow()).bounds(ownArea(widget)); }

bool Touches::reachable(const Widget& widget) {
  if (!widget.onScene() || !widget.touchable_) return false;
  for (const Node* node = &widget; node; node = node->parent())
    if (!node->live()) return false;
  return true;
}

// --- a touch from press to release

Touches::Held* Touches::find(int finger) {
  for (auto& held : held_)
    if (held.finger == finger) return &held;
  return nullptr;
}

// Handlers may change held_, so `held` must not be used after they have run.
void Touches::tell(Held& held, Phase phase) {
  Ref<Widget> widget = held.widget.get();
  if (!widget) return;
  Touch touch{phase, held.finger, held.start, held.now};
  bool lifted = phase == Phase::Ended || phase == Phase::Cancelled;
  widget->held_ = !lifted && !held.scrolls && covers(*widget, widget->toWindow(), held.now);
  ++telling_;
  if (held.scrolls) widget->dragged(touch);
  else widget->touched(touch);
  --telling_;
}

void Touches::down(int finger, Point at) {
  if (find(finger)) up(finger);
  Widget* widget = under(at);
  if (finger != KEY) textInput().box() == widget ? textInput().keep() : textInput().end();
  bool astray = second_.isAstray(at, widget);
  if (astray) widget = nullptr;
  else second_.touched(at, widget);
  held_.push_back({finger, widget, false, at, at});
  for (Node* node = widget; node; node = node->parent())
    if (auto* view = dynamic_cast<Widget*>(node); view && view->touchable_ && view->takesOver({})) {
      held_.back().widget = view;
      held_.back().scrolls = true;
      break;
    }
  tell(held_.back(), Phase::Began);
}

void Touches::move(int finger, Point to) {
  Held* held = find(finger);
  if (!held || held->now == to) return;
  held->now = to;
  if (!held->scrolls) takeOver(*held);
  if ((held = find(finger))) tell(*held, Phase::Moved);
}

void Touches::takeOver(Held& held) {
  for (Node* node = held.widget.get(); node; node = node->parent()) {
    auto* view = dynamic_cast<Widget*>(node);
    if (!view || !view->touchable_ || !view->takesOver(held.now - held.start)) continue;
    Held old = held;
    held.widget = view;
    held.scrolls = true;
    second_.forget();
    int finger = held.finger;
    tell(old, Phase::Cancelled);
    if (Held* mine = find(finger)) tell(*mine, Phase::Began);
    return;
  }
}

void Touches::up(int finger) {
  Held* found = find(finger);
  if (!found) return;
  Held held = *found;
  held_.erase(held_.begin() + (found - held_.data()));
  Widget* widget = held.widget.get();
  if (!widget) return;
  bool inside = held.scrolls || (reachable(*widget) && covers(*widget, widget->toWindow(), held.now));
  tell(held, inside ? Phase::Ended : Phase::Cancelled);
}

void Touches::check() {
  second_.watch();
  for (size_t i = 0; i < held_.size(); ++i) {
    Widget* widget = held_[i].widget.get();
    if (!widget || reachable(*widget)) continue;
    Held lost = held_[i];
    held_[i].widget = {};
    tell(lost, Phase::Cancelled);
  }
}

void Touches::cancelAll() {
  second_.forget();
  for (auto& held : std::exchange(held_, {})) tell(held, Phase::Cancelled);
}

void Touches::wheel(Point at, Point steps) {
  for (Node* node = under(at); node; node = node->parent())
    if (auto* view = dynamic_cast<Widget*>(node); view && view->touchable_ && view->wheeled(steps)) return;
}
