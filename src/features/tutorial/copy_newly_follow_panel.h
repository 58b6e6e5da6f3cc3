#pragma once
// The panel inside the five dungeons where a new player wins a companion: waves and time. The companion comes when all monsters are dead.
#include "hud/copies/copy_follow_panel.h"

class Tutorial;

class CopyNewlyFollowPanel : public CopyFollowPanel {
 public:
  explicit CopyNewlyFollowPanel(Tutorial* tutorial);

 private:
  void monsterBallUpdate();
  void updateMonsterHandler();
  Tutorial& tutorial_;
  int type_;  // a GiftKind
  bool isBallClear_ = false, isOver_ = false;
};
