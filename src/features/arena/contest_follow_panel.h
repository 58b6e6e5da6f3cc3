#pragma once
// Inside the contest: first the time until it begins, then everybody's score and lives.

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

  CountDownLabel ready_, fight_;
};
