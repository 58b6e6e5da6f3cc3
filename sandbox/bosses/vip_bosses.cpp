// Each hero's three private bosses. A killed boss respawns after a while, or immediately for gold.
#include "data/static/copies/copy_template.h"
#include "data/static/copies/world_boss_template.h"
#include "protocol/bosses.h"
#include "sandbox/copies/copies.h"
#include "sandbox/daily/double_rewards.h"

namespace sandbox {
namespace {

// A saved respawn time in the future means that the hero has killed this boss. Entering clears the
// time, and only a won run sets it again.
class VipBosses : public CopyKind {
 public:
  explicit VipBosses(World& theWorld) : CopyKind(theWorld, {CopyId::BOSSVIP.begin(), CopyId::BOSSVIP.end()}, {.bossLives = 3}) {
    on(MessageType::COPY_WORLDBOSSVIP, &VipBosses::sendRespawnTimes);
  }

 private:
  struct RespawnTimes {
    std::map<int, int> respawnsAtSeconds;  // by id of the boss's dungeon: server time in seconds when the boss respawns
    void fields(auto& io) { io(respawnsAtSeconds); }
  };

  // Never negative: with a saved time of 1000, the result is 60 at second 940 and 0 at second
  // 1100. A boss without an entry counts as 0.
  int secondsLeft(const Player& player, int copyId) {
    return std::max(0, respawnTimes_[player.id].respawnsAtSeconds[copyId] - world.nowSeconds());
  }

  int missionNumberFor(Player& player, int) override { return vipBossMissionNumber(player.level); }

  // The price follows from the seconds left, and a hero who cannot pay is not admitted. Clearing
  // the time afterwards means that a hero who fails does not pay for the same wait twice.
  bool admit(Player& player, const CopyMissionTemplateInfo& mission) override {
    int price = static_cast<int>(vipBossPrice(secondsLeft(player, mission.copyId)));
    if (price > 0 && !world.pay(player, {gold(price)})) return false;
    respawnTimes_[player.id].respawnsAtSeconds[mission.copyId] = 0;
    return true;
  }

  // The first boss's reward is never multiplied; the weekend factor applies to the others.
  Goods reward(Run& run, Player& player) override {
    return times(CopyKind::reward(run, player), run.copy.copyId == CopyId::BOSSVIP1 ? 1 : weekendFactor(world));
  }

  void onEnded(Run& run, Player& player) override {
    // flushTime is in seconds: a win at second 1000 with a flushTime of 600 stores 1600. This must
    // precede the message below, which reports the new wait.
    if (run.state == Run::won) respawnTimes_[player.id].respawnsAtSeconds[run.copy.copyId] = world.nowSeconds() + run.copy.flushTime;
    sendRespawnTimes(player);
  }

  void sendRespawnTimes(Player& player) {
    CopyWorldbossvip message;
    for (int copyId : CopyId::BOSSVIP) message.bosses.push_back({copyId, secondsLeft(player, copyId)});
    player.send(MessageType::COPY_WORLDBOSSVIP, message);
  }

  PerHero<RespawnTimes> respawnTimes_{world, "vipBosses"};
};

}  // namespace

void Features::addVipBosses(World& world) { world.feature<VipBosses>(); }

}  // namespace sandbox
