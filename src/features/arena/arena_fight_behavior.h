#pragma once
// The server only sends who has won a challenge. This class plays a short duel with that outcome in front of the map, and then shows the
// result. From the challenge until the result is closed, no floating messages are shown, because they would give the outcome away.

#include <array>

#include "features/arena/arena_pop_ups.h"
#include "ui/kit/windows/panel_slot.h"
#include "world/objects/scene_player_info.h"

class ArenaFightBehavior : public Owner {
 public:
  ArenaFightBehavior();
  void suppressTips(ArenaKind::Kind kind);  // called when a challenge is sent
  void init(const ArenaFight& result, ArenaInfo& arena);
  void stop();  // also shows floating messages again

 private:
  struct Fighter {
    Ref<ScenePlayerInfo> role;
    Point stand;
    int hp = 0;
  };
  enum Side : size_t { ownSide, opponentSide };

  void startFight(const FigurePlayerInfo& opponent);
  void createBg();
  void createRole(Side side, const FigurePlayerInfo& player, bool wins);
  void tick();
  void showCountDown();
  void setStrengths(Side winner, int64_t winnerCombat, int64_t loserCombat);
  void createSkill(Side attacker, Side defender);  // plays one attack
  void showResult();
  void endFight();

  ArenaFight result_;
  ArenaInfo* arena_ = nullptr;
  std::array<Fighter, 2> fighters_;
  std::array<int, 2> extraDamage_{};  // roughly what each fighter's blows add to the common damage
  Ref<View> ui_, backdrop_;
  int frameCount_ = 0;
  bool fightOver_ = false;
  CountDown answerTimeout_;
  PanelSlot<ArenaResultPanel> resultPanel_;
};
