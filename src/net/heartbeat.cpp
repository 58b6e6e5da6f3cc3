/*
 * Checks on each tick whether to warn of a silent server and whether a heartbeat is due.
 */
#include "net/heartbeat.h"

#include "core/global_manager.h"
#include "core/texts.h"
#include "core/ticks.h"
#include "core/words.h"
#include "data/model/hero/self_player_info.h"
#include "protocol/system.h"
#include "ui/tips/tips_manager.h"

constexpr int64_t INTERVAL_MS = 30000, MAX_SILENCE_MS = 3000;  // a longer silence is shown to the player

void Heartbeat::start() {
  // Zero makes the first heartbeat due at once instead of after 30 s.
  nextSendMs_ = 0;
  ticks().addTick(&Heartbeat::tick, this);
}

void Heartbeat::tick() {
  if (serverSocket().silenceMs() >= MAX_SILENCE_MS && selfInfo().level > 0)
    globalManager.tipsManager->sceneWordTip.showForThisFrame(texts(Word::slowConnection));
  int64_t frameMs = ticks().currentTime();
  if (frameMs <= nextSendMs_) return;
  CommonMessageAdder::sendHeartBeat();
  nextSendMs_ = frameMs + INTERVAL_MS;
}
