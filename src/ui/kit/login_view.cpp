/*
 * Shows a busy wheel over the window, turned by elapsed time, so its speed does not depend on the
 * frame rate.
 */
#include "ui/kit/login_view.h"

#include "core/ticks.h"

namespace {
constexpr double DEGREES_A_SECOND = 200;
}

LoginView::LoginView() : View("busyView") {
  coverWindow({0, 0, 0, 0});
  ticks().addTick(&LoginView::turn, this);
}

void LoginView::turn(double seconds) {
  if (!parent()) return;
  auto& wheel = at<Widget>("wheel");
  wheel.rotation(wheel.rotation() + static_cast<float>(seconds * DEGREES_A_SECOND));
}
