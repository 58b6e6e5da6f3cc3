#pragma once
// A panel for inside a guild's copy: the own damage and the time. No copy shows it at present; they have the common one.
#include "hud/copies/copy_follow_panel.h"

class CopyLeagueBossFollowPanel : public CopyFollowPanel {
 public:
  CopyLeagueBossFollowPanel();

 private:
  void showDamage(int64_t damage);
};
