#pragma once
// Who has dealt the most damage: on the map of a world boss, of one of the elite, and against the bosses of several servers.
#include "hud/copies/copy_follow_panel.h"
#include "hud/copies/damage_board.h"
#include "ui/kit/controls/rows_by_id.h"

// A part of a whole in percent, cut after so many decimals and without zeros at the end: "12.34%", "50%".
std::string shareText(int64_t part, int64_t whole, int decimals);

// Reports come with every blow; a board is redrawn now and then, if there were any.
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
  int bossId_ = 0;  // whose board is shown
};
