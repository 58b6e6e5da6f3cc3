#include "ui/kit/controls/auto_run.h"

#include <utility>

#include "core/notice.h"
#include "core/texts.h"
#include "core/ticks.h"
#include "engine/services/socket.h"

namespace {
constexpr int PATIENCE = 600;  // ticks to wait for a late answer
}

void AutoRun::start() {
  if (std::exchange(running_, true)) return;
  awaited_ = false;
  ticksLeft_ = plan_.first;
  ticks().addTick(&AutoRun::tick, this);
  plan_.changed(true);
}

void AutoRun::stop() {
  if (!std::exchange(running_, false)) return;
  ticks().removeTick(&AutoRun::tick, this);
  plan_.changed(false);
}

void AutoRun::tick() {
  if (!serverSocket().connected()) return stop();
  if (--ticksLeft_ > 0) return;
  // Also asks the socket, because after stop() and start(), awaited_ is false even if the previous request is unanswered.
  if (!awaited_ && !serverSocket().silent()) {
    ticksLeft_ = plan_.interval;
    awaited_ = true;
    if (!plan_.request()) stop();
  } else if (ticksLeft_ < -PATIENCE) {
    notice().tip(texts("AutoRun.noAnswer"));
    stop();
  }
}
