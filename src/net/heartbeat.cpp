#include "net/heartbeat.h"

#include "core/global_manager.h"
#include "core/texts.h"
#include "core/ticks.h"
#include "data/model/hero/self_player_info.h"
#include "protocol/system.h"
#include "ui/tips/tips_manager.h"

constexpr int64_t INTERVAL = 30000, SILENCE = 3000;  // ms between heartbeats, and ms of silence() before the warning

void Heartbeat::start() {
  due_ = 0;
  ticks().addTick(&Heartbeat::tick, this);
}

void Heartbeat::tick() {
  if (serverSocket().silence() >= SILENCE && selfInfo().level > 0)
    globalManager.tipsManager->sceneWordTip.showStill(texts("Heartbeat.silence"));
  int64_t now = ticks().currentTime();
  if (now <= due_) return;
  CommonMessageAdder::sendHeartBeat();
  due_ = now + INTERVAL;
}
