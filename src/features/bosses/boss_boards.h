#pragma once
// Rankings by damage: on the map of a world boss, on the map of an elite boss, and against the cross-server bosses.
#include "hud/copies/copy_follow_panel.h"
#include "hud/copies/damage_board.h"
#include "ui/kit/controls/rows_by_id.h"

// `value` as a percentage of `maximum`, cut after `decimals` places and without trailing zeros: "12.34%", "50%".
std::string percentageText(int64_t value, int64_t maximum, int decimals);

// Redraws its ranking at most every two seconds, because the server may report new damage every second.
class BossFollowPanel : public CopyFollowPanel {
 protected:
  BossFollowPanel(std::string_view layout, std::function<void()> redraw);
  void scheduleRedraw() { needsRedraw_ = true; }

 private:
  bool needsRedraw_ = true;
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

  DamageBoard damageBoard_;
};

class CrossBossFollowView : public BossFollowPanel {
 public:
  CrossBossFollowView();

 private:
  void update();
  void updateBosses();
  void onTargetChange();

  DamageBoard damageBoard_;
  RowsById bossRows_;
  int bossId_ = 0;  // the boss whose board is shown
};
