#pragma once
// The panel that is shown inside the tribulation and the secret realm, one that was meant for the secret realm alone, and the pop-up for
// leaving a tribulation that was passed.
#include "core/count_down.h"
#include "hud/copies/copy_follow_panel.h"
#include "ui/kit/windows/pop_up.h"

class CopyDJFollowPanel : public CopyFollowPanel {
 public:
  CopyDJFollowPanel();
};

// Nothing opens this panel.
class CopyMJFollowPanel : public CopyFollowPanel {
 public:
  CopyMJFollowPanel();

 private:
  void monsterBallUpdate();
};

// Nothing opens this pop-up.
class CopyDJCompletePanel : public PopUp {
 public:
  CopyDJCompletePanel();

 private:
  void quit();

  CountDown countDown_;
};
