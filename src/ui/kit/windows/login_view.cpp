#include "ui/kit/windows/login_view.h"

#include "core/ticks.h"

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
  auto& wheel = at<Widget>("wheel");
  wheel.rotation(wheel.rotation() + static_cast<float>(seconds * DEGREES_A_SECOND));
}
