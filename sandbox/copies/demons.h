#pragma once
// The demon dungeons, each of which can be won once a day. Most of them have a special mechanic: see demon_mechanics.cpp.
#include "sandbox/copies/copies.h"

namespace sandbox {

class Demons : public CopyKind {
 public:
  explicit Demons(World& theWorld)
      : Demons(theWorld, {20001, 20008, 20009}, {.waves = 2, .minionId = GHOST_ID, .minionsPerWave = 3, .bossLives = KING_LIVES}, 0) {}

 protected:
  static constexpr int KING_LIVES = 3;  // so that the king has time to show its special moves

  // Players read the description `hintId` when they arrive; 0 = none.
  Demons(World& theWorld, const std::vector<int>& copyIds, Options theOptions, int hintId)
      : CopyKind(theWorld, copyIds, theOptions), hintId_(hintId) {}

  void onArrival(Run& run, Player& player) override;
  static MapPoint fromMiddle(const Run& run, MapPoint offset);
  void announce(const Run& run, int descriptionId);
  void spawnHunter(Run& run, int monsterId, MapPoint place);     // an extra monster that hunts a player from the start
  Monster* spawnThing(Run& run, int monsterId, MapPoint place);  // never moves, and breaks at the first hit
  void removeAll(Run& run, int monsterId);

 private:
  bool admit(Player& player, const CopyMissionTemplateInfo& mission) override;
  std::optional<Goods> sweep(Player& player) override;

  const int hintId_;
};

}  // namespace sandbox
