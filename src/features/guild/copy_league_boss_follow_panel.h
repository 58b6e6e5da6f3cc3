#pragma once
// Panel inside a guild boss dungeon: the player's own damage and the time. Nothing opens it: these dungeons show the
// common panel.
#include "hud/copies/copy_follow_panel.h"

class CopyLeagueBossFollowPanel : public CopyFollowPanel {
 public:
  CopyLeagueBossFollowPanel();

 private:
  void showDamage(int64_t damage);
};
