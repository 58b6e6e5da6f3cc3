#include "ui/kit/controls/spin.h"

#include <cmath>

#include "core/ticks.h"
#include "data/static/welfare/wheel_template.h"
#include "engine/base/text.h"
#include "engine/scene/node.h"
#include "engine/services/services.h"
#include "engine/services/socket.h"

namespace {
constexpr int SECTOR = 45, FULL_SPEED = 12, RUN_ON = 120, SCATTER = 6;
constexpr int FIRST_PAUSE = 2, LAST_PAUSE = 8, SLOWS_EVERY = 4;
}  // namespace

void Spin::start() {
  running_ = true;
  result_ = 0;
  waited_ = 0;
  begin();
  ticks().addTick(&Spin::tick, this);
}

void Spin::pickReturn(int cell) {
  if (running_ && result_ == 0 && cell >= 1 && cell <= cells_) result_ = cell;
}

void Spin::abandon() {
  ticks().removeTick(&Spin::tick, this);
  if (std::exchange(running_, false) && serverSocket().connected()) ends_.claim();
}

void Spin::tick(double seconds) {
  waited_ += seconds;
  if (step() && (result_ > 0 || waited_ < PATIENCE)) return;
  abandon();
  ends_.stopped();
}

ArrowSpin::ArrowSpin(Node& arrow, Wheel wheel, Ends ends) : Spin(WHEEL_CELLS, std::move(ends)), arrow_(arrow), wheel_(wheel) {}

void ArrowSpin::begin() {
  speed_ = FULL_SPEED;
  count_ = 0;
}

bool ArrowSpin::step() {
  if (result() > 0) ++count_;
  if (count_ == RUN_ON) {
    int aim = (result() + wheel_.lead) * SECTOR + static_cast<int>(chance::whole(0, SCATTER - 1));
    int way = (aim - rotation_ + 360) % 360;
    slowsAt_ = RUN_ON + (way + FULL_SPEED / 2) / FULL_SPEED;
  } else if (count_ > RUN_ON && count_ >= slowsAt_) {
    speed_ = FULL_SPEED - 1 - (count_ - slowsAt_) / wheel_.framesASpeed;
  }
  rotation_ = (rotation_ + speed_) % 360;
  arrow_.rotation(static_cast<float>(rotation_));
  return speed_ > 1;
}

void LightRun::begin() {
  pause_ = FIRST_PAUSE;
  waited_ = 0;
}

bool LightRun::step() {
  if (++waited_ > pause_) {
    waited_ = 0;
    lit_ = lit_ % slots_ + 1;
    if (result() > 0 && lit_ % SLOWS_EVERY == 0) ++pause_;
    light_(lit_);
  }
  return pause_ < LAST_PAUSE || lit_ != result();
}
