#pragma once
// Inside the five copies that each bring a newcomer one companion: waves and time. When all are slain, the companion is his.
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
