#include "ui/kit/effects/effect.h"

#include <utility>

void Effect::setCallback(const Owner& owner, std::function<void()> ended) {
  owner_ = owner.lifeLine();
  ended_ = std::move(ended);
}

void Effect::report() {
  auto ended = std::exchange(ended_, nullptr);
  if (ended && owner_.alive()) ended();
}

void Effect::doEnd() {
  if (atEnd_ == AtEnd::Dispose) return dispose();
  stop();
  if (atEnd_ == AtEnd::Stay) return;
  Ref<Node> held(this);
  detach();
  report();
}

void Effect::dispose() {
  Ref<Node> held(this);
  Widget::dispose();
  report();
}
