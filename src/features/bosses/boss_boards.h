#pragma once
// Who has dealt the most damage: on the map of a world boss, of one of the elite, and against the bosses of several servers.
#include "hud/copies/copy_follow_panel.h"
#include "hud/copies/damage_board.h"
#include "ui/kit/controls/rows_by_id.h"

// A part of a whole in percent, cut after so many decimals and without zeros at the end: "12.34%", "50%".
std::string shareText(int64_t part, int64_t whole, int decimals);

class WorldBossFollowPanel2 : public CopyFollowPanel {
 public:
  WorldBossFollowPanel2();

 private:
  void update();
};

class WorldBossFollowPanel : public CopyFollowPanel {
 public:
  WorldBossFollowPanel();

 private:
  DamageBoard board_;
};

class CrossBossFollowView : public CopyFollowPanel {
 public:
  CrossBossFollowView();

 private:
  void updateBosses();
  void targetChanged();

  DamageBoard board_;
  RowsById bosses_;
  int bossId_ = 0;  // whose board is shown
};
