// Each hero's three private bosses. A killed boss respawns after a while, or immediately for gold.
#include "data/static/copies/copy_template.h"
#include "data/static/copies/world_boss_template.h"
#include "protocol/copy_kinds.h"
#include "sandbox/copies/copies.h"
#include "sandbox/daily/double_rewards.h"

namespace sandbox {
namespace {

class VipBosses : public CopyKind {
 public:
  explicit VipBosses(World& theWorld) : CopyKind(theWorld, {CopyId::BOSSVIP.begin(), CopyId::BOSSVIP.end()}, {}) {
    on(MessageType::COPY_WORLDBOSSVIP, &VipBosses::show);
  }

 private:
  struct Waits {
    std::map<int, int> backAt;  // by id of the boss's dungeon: server time in seconds when the boss respawns
    void fields(auto& io) { io(backAt); }
  };

  int secondsLeft(const Player& player, int copyId) { return std::max(0, waits_[player.id].backAt[copyId] - world.seconds()); }

  int positionFor(Player& player, int) override { return vipBossPosition(player.level); }

  bool admit(Player& player, const CopyMissionTemplateInfo& mission) override {
    int price = static_cast<int>(vipBossPrice(secondsLeft(player, mission.copyId)));
    if (price > 0 && !world.pay(player, {gold(price)})) return false;
    waits_[player.id].backAt[mission.copyId] = 0;
    return true;
  }

  Goods reward(Run& run, Player& player) override {
    return times(CopyKind::reward(run, player), run.copy.copyId == CopyId::BOSSVIP1 ? 1 : weekendFactor(world));
  }

  void ended(Run& run, Player& player) override {
    if (run.state == Run::won) waits_[player.id].backAt[run.copy.copyId] = world.seconds() + run.copy.flushTime;
    show(player);
  }

  void show(Player& player) {
    CopyWorldbossvip message;
    for (int copyId : CopyId::BOSSVIP) message.bosses.push_back({copyId, secondsLeft(player, copyId)});
    player.send(MessageType::COPY_WORLDBOSSVIP, message);
  }

  PerHero<Waits> waits_{world, "vipBosses"};
};

}  // namespace

template class Listed<VipBosses>;

}  // namespace sandbox
