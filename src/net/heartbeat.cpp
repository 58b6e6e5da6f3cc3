#include "net/heartbeat.h"

#include "core/ticks.h"
#include "protocol/system.h"

constexpr int64_t INTERVAL = 30000;  // ms

void Heartbeat::start() {
  due_ = 0;
  ticks().addTick(&Heartbeat::tick, this);
}

void Heartbeat::tick() {
  int64_t now = ticks().currentTime();
  if (now <= due_) return;
  CommonMessageAdder::sendHeartBeat();
  due_ = now + INTERVAL;
}
