#include "ui/kit/windows/login_view.h"

#include "core/ticks.h"
#include "engine/services/socket.h"
#include "ui/kit/effects/effect_on.h"

namespace {
constexpr double DEGREES_A_SECOND = 200;
constexpr double VISIBLE_AFTER = 0.25;  // seconds; if the answer comes sooner, nothing is shown, to avoid flicker
}  // namespace

LoginView::LoginView() : View("busyView") {
  coverWindow({0, 0, 0, 0});
  content().visible(false);
  ticks().addTick(&LoginView::turn, this);
}

void LoginView::turn(double seconds) {
  waited_ = parent() ? waited_ + seconds : 0;
  content().visible(waited_ > VISIBLE_AFTER);
  bool tablesRead = serverSocket().connected();  // the effect table is certain to be loaded only after connecting
  switchEffect(effect_, content().visible() && tablesRead, at<Widget>("effectPlace"), EffectTemplateList::loading);
  auto& wheel = at<Widget>("wheel");
  wheel.visible(!effect_);
  wheel.rotation(wheel.rotation() + static_cast<float>(seconds * DEGREES_A_SECOND));
}
