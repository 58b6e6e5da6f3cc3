#pragma once
// Rankings by damage: on the map of a world boss, on the map of an elite boss, and against the cross-server bosses.
#include "hud/copies/copy_follow_panel.h"
#include "hud/copies/damage_board.h"
#include "ui/kit/controls/rows_by_id.h"

// `part` as a percentage of `whole`, cut after `decimals` places and without trailing zeros: "12.34%", "50%".
std::string shareText(int64_t part, int64_t whole, int decimals);

// Redraws its ranking at most every two seconds, because the server may report new damage every second.
class BossFollowPanel : public CopyFollowPanel {
 protected:
  BossFollowPanel(std::string_view layout, std::function<void()> redraw);
  void reported() { stale_ = true; }

 private:
  bool stale_ = true;
};

class WorldBossFollowPanel2 : public BossFollowPanel {
 public:
  WorldBossFollowPanel2();

 private:
  void update();
};

class WorldBossFollowPanel : public BossFollowPanel {
 public:
  WorldBossFollowPanel();

 private:
  void update();

  DamageBoard board_;
};

class CrossBossFollowView : public BossFollowPanel {
 public:
  CrossBossFollowView();

 private:
  void update();
  void updateBosses();
  void targetChanged();

  DamageBoard board_;
  RowsById bosses_;
  int bossId_ = 0;  // the boss whose board is shown
};
