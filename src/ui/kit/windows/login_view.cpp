#include "ui/kit/windows/login_view.h"

#include "core/ticks.h"
#include "engine/services/socket.h"
#include "ui/kit/effects/effect_on.h"

namespace {
constexpr double DEGREES_PER_SECOND = 200;
constexpr double SHOW_DELAY_SECONDS = 0.25;  // if the answer comes sooner, nothing is shown, to avoid flicker
}  // namespace

LoginView::LoginView() : View("busyView") {
  makeFullScreen({0, 0, 0, 0});
  content().visible(false);
  ticks().addTick(&LoginView::updateWheel, this);
}

void LoginView::updateWheel(double seconds) {
  waitedSeconds_ = parent() ? waitedSeconds_ + seconds : 0;
  content().visible(waitedSeconds_ > SHOW_DELAY_SECONDS);
  bool hasEffectTable = serverSocket().isConnected();  // the effect table is certain to be loaded only after connecting
  switchEffect(effect_, content().visible() && hasEffectTable, at<Widget>("effectPlace"), EffectTemplateList::loading);
  auto& wheel = at<Widget>("wheel");
  wheel.visible(!effect_);
  wheel.rotation(wheel.rotation() + static_cast<float>(seconds * DEGREES_PER_SECOND));
}
