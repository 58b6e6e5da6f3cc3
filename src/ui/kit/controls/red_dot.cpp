#include "ui/kit/controls/red_dot.h"

#include "core/events/icons.h"
#include "engine/scene/sprite.h"

namespace {

constexpr float DOT_INSET = 8;
constexpr int DOT_Z = 50;

// Tabs and some layouts contain a dot already. All other buttons get one in their upper right corner.
Widget& findOrAddDot(Widget& button) {
  for (auto& child : button.children())
    if (auto* widget = dynamic_cast<Widget*>(child.get()); widget && widget->name() == "dot") return *widget;
  auto dot = make<Sprite>();
  dot->name("dot");
  dot->frame("icon/ui_numTipIcon.png");
  dot->position(button.size().w * (1 - button.anchor().x) - DOT_INSET, button.size().h * (1 - button.anchor().y) - DOT_INSET);
  button.add(*dot, DOT_Z);
  return *dot;
}

class DotKeeper : public Node {  // a child of the dot, so that both are destroyed together
 public:
  DotKeeper(Widget& dot, Dots dots) : dot_(dot), dots_(std::move(dots)) {
    redDots().addEventListener(GlobalEventType::quickIcon_popData, &DotKeeper::update, this);
    update();
  }

 private:
  void update() { dot_.enabled(redDots().any(dots_)); }
  Widget& dot_;
  Dots dots_;
};

}  // namespace

void addRedDot(Widget& button, Dots dots) {
  Widget& dot = findOrAddDot(button);
  while (!dot.children().empty()) dot.children().back()->dispose();  // removes the conditions of an earlier call
  dot.add(*make<DotKeeper>(dot, std::move(dots)));
}

void showRedDot(Widget& button, bool shown) { findOrAddDot(button).enabled(shown); }
