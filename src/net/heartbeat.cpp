#include "net/heartbeat.h"

#include "core/ticks.h"
#include "data/model/system_date_info.h"
#include "protocol/system.h"

constexpr int64_t INTERVAL = 30000;  // ms

// The server's clock falls back at a log-out: without the 0, no heartbeat would leave until it has caught up.
void Heartbeat::start() {
  lastSendHeartBeatTime_ = 0;
  ticks().addTick(&Heartbeat::tick, this);
}

void Heartbeat::tick() {
  int64_t now = models::systemDateInfo->getSystemTime();
  if (now - lastSendHeartBeatTime_ <= INTERVAL) return;
  CommonMessageAdder::sendHeartBeat();
  lastSendHeartBeatTime_ = now;
}
