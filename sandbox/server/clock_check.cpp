// A client whose heartbeats come too early has a clock that runs fast. The server sends it the time again, and the client reports back if
// its clock was far off.
#include "protocol/system.h"
#include "sandbox/saved_data.h"

namespace sandbox {

class ClockCheck : public Feature {
 public:
  explicit ClockCheck(World& theWorld) : Feature(theWorld) {
    on(MessageType::ACCOUNT_HEARTBEAT, &ClockCheck::onHeartbeat);
    on(MessageType::SYS_TIMEERROR, [this](Player& player) { world.showTip(player, "时间有偏差，已与服务器重新校准"); });
  }

 private:
  static constexpr int64_t MIN_HEARTBEAT_INTERVAL_MS = 15000;  // a client sends a heartbeat every 30 s

  void onHeartbeat(Player& player) {
    int64_t previousMs = std::exchange(lastHeartbeatAtMs_[player], world.nowMs);
    if (world.nowMs - previousMs < MIN_HEARTBEAT_INTERVAL_MS) player.send(MessageType::SYS_DATE, {world.nowSeconds()});
  }
  PerVisit<int64_t> lastHeartbeatAtMs_;
};

void Features::addClockCheck(World& world) { world.feature<ClockCheck>(); }

}  // namespace sandbox
