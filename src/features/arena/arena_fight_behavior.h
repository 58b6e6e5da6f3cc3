#pragma once
// The server tells only who has won a challenge. This plays a short duel with that end in the place of the map, and then shows
// the result. From the challenge until then no tips are shown: they would give the end away.

#include <array>

#include "features/arena/arena_pop_ups.h"
#include "ui/kit/windows/panel_slot.h"
#include "world/objects/scene_player_info.h"

class ArenaFightBehavior : public Owner {
 public:
  ArenaFightBehavior();
  void expect(int kind);  // a challenge is on its way
  void init(const ArenaFight& result, ArenaInfo& arena);
  void stop();

 private:
  struct Fighter {
    Ref<ScenePlayerInfo> role;
    Point stand;
    int hp = 0;
  };
  enum Side : size_t { own, other };

  void startFight(const FigurePlayerInfo& opponent);
  void createBg();
  void createRole(Side side, const FigurePlayerInfo& player, bool wins);
  void tick();
  void showCountDown();
  void createSkill(Side attacker, Side defender);
  void showResult();

  ArenaFight result_;
  ArenaInfo* arena_ = nullptr;
  std::array<Fighter, 2> fighters_;
  Ref<View> ui_, backdrop_;
  int frames_ = 0;
  bool fightOver_ = false;
  CountDown patience_;  // with the server
  PanelSlot<ArenaResultPanel> resultPanel_;
};
