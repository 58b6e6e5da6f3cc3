/*
 * Works as a countdown: start() registers tick(), which sends the next request once ticksLeft_ has
 * run out and the last answer has arrived, and stop() unregisters it. The receiver of the answers
 * must call onAnswer(), or the run ends with a notice.
 */
#include "ui/kit/controls/auto_run.h"

#include <utility>

#include "core/notice.h"
#include "core/texts.h"
#include "core/ticks.h"
#include "engine/services/socket.h"
#include "ui/kit/view.h"

namespace {
// Counted from the moment the next request is due, not from the last one sent.
constexpr int ANSWER_TIMEOUT_TICKS = 600;
}

AutoRun::AutoRun(View& screen, Plan plan) : plan_(std::move(plan)) { screen.onDispose(&AutoRun::stop, this); }

void AutoRun::start() {
  if (isRunning_) return;
  isRunning_ = true;
  isAwaitingAnswer_ = false;
  ticksLeft_ = plan_.firstDelayTicks;
  ticks().addTick(&AutoRun::tick, this);
  plan_.onChange(true);
}

void AutoRun::stop() {
  if (!isRunning_) return;
  // Cleared before onChange, so that a stop() from inside it does nothing.
  isRunning_ = false;
  ticks().removeTick(&AutoRun::tick, this);
  plan_.onChange(false);
}

void AutoRun::tick() {
  if (!serverSocket().isConnected()) return stop();
  if (--ticksLeft_ > 0) return;
  // Also asks the socket, because after stop() and start(), isAwaitingAnswer_ is false even if the previous request is unanswered.
  if (!isAwaitingAnswer_ && !serverSocket().isSilent()) {
    ticksLeft_ = plan_.intervalTicks;
    // Set before the request, so that an answer arriving during the call is not overwritten.
    isAwaitingAnswer_ = true;
    if (!plan_.request()) stop();
  } else if (ticksLeft_ < -ANSWER_TIMEOUT_TICKS) {
    notice().showTip(texts("AutoRun.noAnswer"));
    stop();
  }
}
