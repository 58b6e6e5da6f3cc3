// A client whose heartbeats come too early has a clock that runs fast. The server sends it the time again, and the client reports back if
// its clock was far off.
#include "protocol/system.h"
#include "sandbox/kept.h"

namespace sandbox {

class ClockCheck : public Topic {
 public:
  explicit ClockCheck(World& theWorld) : Topic(theWorld) {
    on(MessageType::ACCOUNT_HEARTBEAT, &ClockCheck::beat);
    on(MessageType::SYS_TIMEERROR, [this](Player& player) { world.tip(player, "时间有偏差，已与服务器重新校准"); });
  }

 private:
  static constexpr int64_t TOO_SOON = 15000;  // ms; a client sends a heartbeat every 30 s

  void beat(Player& player) {
    int64_t before = std::exchange(beatAt_[player], world.now);
    if (world.now - before < TOO_SOON) player.send(MessageType::SYS_DATE, SysDate{world.seconds()});
  }
  PerVisit<int64_t> beatAt_;  // time of the last heartbeat in ms
};

template class Listed<ClockCheck>;

}  // namespace sandbox
