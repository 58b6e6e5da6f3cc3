#pragma once
// The panel shown during the cross-server contest: first the time until it begins, then the score and lives of all players.

#include "hud/copies/copy_follow_panel.h"

class StarcraftFollowPanel : public CopyFollowPanel {
 public:
  StarcraftFollowPanel();

 private:
  void showCaptions();
  void readZoneTimeUpdate();
  void followUpdate();
  void showRows();
  void showPhase(bool fighting);

  CountDownLabel startCountDown_, fightCountDown_;
};
