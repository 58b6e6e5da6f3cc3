/*
 * Supplies the default course of a dungeon, which subclasses change through their options and
 * overrides. The constructor registers the object for its dungeon ids, onBegin() hands the planned
 * waves to Copies, and clearing them or running out of time ends the run as won or lost. Requests
 * for chests, resets and sweeps are refused unless a subclass handles them.
 */
#include "sandbox/copies/copy_kind.h"

#include "data/static/copies/copy_template.h"
#include "sandbox/copies/copies.h"

namespace sandbox {

CopyKind::CopyKind(World& theWorld, const std::vector<int>& copyIds, Options theOptions) : Feature(theWorld), options(theOptions) {
  // Copies keeps only a pointer to this object, and a later registration of the same id replaces
  // it.
  for (int copyId : copyIds) copies().add(copyId, *this);
}

Copies& CopyKind::copies() { return world.feature<Copies>(); }

Run* CopyKind::runOf(const Fighter& anybody) {
  auto* run = copies().runOf(anybody);
  return run && &run->kind == this ? run : nullptr;
}

bool CopyKind::canJoin(Run& run, const Player&, const CopyMissionTemplateInfo& mission) {
  constexpr int MIN_REMAINING_SECONDS = 100;  // otherwise a new dungeon is opened; the shortest shared one, the quiz, lasts 160 s
  bool hasTimeLeft = run.endsAt == ServerTime::never || run.endsAt >= world.now() + MIN_REMAINING_SECONDS;
  // Compares addresses of table rows, so once a kind moves the run to its next mission, players
  // entering the earlier one no longer match.
  return run.mission == &mission && hasTimeLeft;
}

MapPoint CopyKind::arrivalPlace(Run& run, const Player&) {
  MapPoint middle = run.zone.ground->middle();
  return world.randomPointNear({middle.x - 160, middle.y}, 20, 60);
}

// Centred 300 units from the arrival area: 140 right of the middle against 160 left.
MapPoint CopyKind::monsterPlace(Run& run) {
  MapPoint middle = run.zone.ground->middle();
  return world.randomPointNear({middle.x + 140, middle.y}, 70, 90);
}

void CopyKind::onBegin(Run& run) { copies().startWaves(run, planWaves(run)); }

std::vector<Wave> CopyKind::planWaves(Run& run) {
  std::vector<Wave> waves(static_cast<size_t>(options.waves), Wave(static_cast<size_t>(options.minionsPerWave), {options.minionId}));
  // With 3 waves and bossInEachWave false, only the third gets the boss. With 0 waves the loop is
  // skipped, so back() is never called on an empty vector.
  for (auto& wave : waves)
    if (run.mission->bossId && (options.bossInEachWave || &wave == &waves.back()))
      wave.push_back({.monsterId = run.mission->bossId, .lives = options.bossLives});
  return waves;
}

void CopyKind::onWavesCleared(Run& run) { copies().endRun(run, Run::won); }

void CopyKind::onTimeUp(Run& run) {
  for (auto* player : copies().members(run)) world.showTip(*player, "时间已到，挑战失败");
  copies().endRun(run, Run::lost);
}

Goods CopyKind::reward(Run& run, Player& player) { return copies().rewardOf(player, *run.mission); }

void CopyKind::takeChest(Player& player, int) { world.reportInvalidRequest(player, "takes a chest of a dungeon that has none"); }

void CopyKind::reset(Player& player) { world.reportInvalidRequest(player, "resets a dungeon that cannot be reset"); }

std::optional<Goods> CopyKind::sweep(Player& player) {
  world.reportInvalidRequest(player, "clears a dungeon without a fight that does not allow it");
  return {};
}

}  // namespace sandbox
