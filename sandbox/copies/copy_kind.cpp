#include "sandbox/copies/copy_kind.h"

#include "data/static/copies/copy_template.h"
#include "sandbox/copies/copies.h"

namespace sandbox {

CopyKind::CopyKind(World& theWorld, const std::vector<int>& copyIds, Rule theRule) : Topic(theWorld), rule(theRule) {
  for (int copyId : copyIds) copies().add(copyId, *this);
}

Copies& CopyKind::copies() { return world.topic<Copies>(); }

Run* CopyKind::runOf(const Fighter& anybody) {
  auto* run = copies().runOf(anybody);
  return run && &run->kind == this ? run : nullptr;
}

MapPoint CopyKind::placeFor(Run& run, Player&) {
  MapPoint middle = run.field.ground->middle();
  return world.around({middle.x - 160, middle.y}, 20, 60);
}

MapPoint CopyKind::placeForFoe(Run& run) {
  MapPoint middle = run.field.ground->middle();
  return world.around({middle.x + 140, middle.y}, 70, 90);
}

void CopyKind::begin(Run& run) { copies().fight(run, plan(run)); }

std::vector<Wave> CopyKind::plan(Run& run) {
  std::vector<Wave> waves(static_cast<size_t>(rule.waves), Wave(static_cast<size_t>(rule.minions), {rule.minion}));
  for (auto& wave : waves)
    if (run.mission->bossId && (rule.bossInEachWave || &wave == &waves.back())) wave.push_back({run.mission->bossId});
  return waves;
}

void CopyKind::cleared(Run& run) { copies().end(run, Run::won); }

void CopyKind::timeUp(Run& run) {
  for (auto* player : copies().members(run)) world.tip(*player, "时间已到，挑战失败");
  copies().end(run, Run::lost);
}

Goods CopyKind::reward(Run& run, Player& player) { return copies().rewardOf(player, *run.mission); }

void CopyKind::takeChest(Player& player, int) { world.complain(player, "takes a chest of a dungeon that has none"); }

void CopyKind::reset(Player& player) { world.complain(player, "resets a dungeon that cannot be reset"); }

std::optional<Goods> CopyKind::sweep(Player& player) {
  world.complain(player, "clears a dungeon without a fight that does not allow it");
  return {};
}

}  // namespace sandbox
