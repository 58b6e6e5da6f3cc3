#pragma once
// The panels that are shown inside two dungeons, the trial and the secret realm, and the pop-up for leaving a trial that was passed.
#include "core/count_down.h"
#include "hud/copies/copy_follow_panel.h"
#include "ui/kit/windows/pop_up.h"

class CopyDJFollowPanel : public CopyFollowPanel {
 public:
  CopyDJFollowPanel();
};

class CopyMJFollowPanel : public CopyFollowPanel {
 public:
  CopyMJFollowPanel();

 private:
  void monsterBallUpdate();
};

class CopyDJCompletePanel : public PopUp {
 public:
  CopyDJCompletePanel();

 private:
  void quit();

  CountDown countDown_;
};
