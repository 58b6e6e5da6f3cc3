/*
 * Ends an effect as its AtEnd value demands and then tells the listener.
 */
#include "ui/kit/effects/effect.h"

#include <utility>

void Effect::setCallback(const Owner& owner, std::function<void()> onEnd) {
  owner_ = owner.lifeLine();
  onEnd_ = std::move(onEnd);
}

void Effect::callCallback() {
  auto onEnd = std::exchange(onEnd_, nullptr);
  if (onEnd && owner_.isAlive()) onEnd();
}

void Effect::doEnd() {
  if (atEnd_ == AtEnd::Dispose) return dispose();
  stop();
  if (atEnd_ == AtEnd::Stay) return;
  // detach() may release the last other reference, but callCallback() still needs the members of
  // this object.
  Ref<Node> keepAlive(this);
  detach();
  callCallback();
}

void Effect::dispose() {
  Widget::dispose();
  callCallback();
}
