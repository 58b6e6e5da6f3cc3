#include "ui/kit/windows/login_view.h"

#include "core/ticks.h"
#include "engine/services/socket.h"
#include "ui/kit/effects/effect_on.h"

namespace {
constexpr double DEGREES_A_SECOND = 200;
constexpr double SOON = 0.25;  // seconds; an answer that comes sooner makes nothing flicker
}  // namespace

LoginView::LoginView() : View("busyView") {
  coverWindow({0, 0, 0, 0});
  content().visible(false);
  ticks().addTick(&LoginView::turn, this);
}

void LoginView::turn(double seconds) {
  waited_ = parent() ? waited_ + seconds : 0;
  content().visible(waited_ > SOON);
  bool tablesRead = serverSocket().connected();  // until then an effect's row may be missing, or be read anew
  switchEffect(effect_, content().visible() && tablesRead, at<Widget>("effectPlace"), EffectTemplateList::loading);
  auto& wheel = at<Widget>("wheel");  // stands in for the effect
  wheel.visible(!effect_);
  wheel.rotation(wheel.rotation() + static_cast<float>(seconds * DEGREES_A_SECOND));
}
