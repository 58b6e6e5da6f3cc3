#pragma once
// The panel inside the guard dungeon: the wave and its clock, the team's scores, and the health of the fairy that the team protects.
#include <array>

#include "features/guard/guards_panel.h"
#include "hud/copies/copy_follow_panel.h"
#include "ui/kit/effects/effect.h"
#include "ui/kit/text/time_add_label.h"
#include "ui/kit/windows/panel_slot.h"

class CopySHFollowPanel : public CopyFollowPanel {
 public:
  CopySHFollowPanel();

 private:
  struct Slot {
    std::string nick;
    std::optional<TimeAddLabel> score;
  };
  void updateWave();
  void updateTime();
  void updateHp();
  void updateTeam();
  void assignSlots();
  void updateCalledGuards();
  void askToExit();

  CountDownLabel timeLeft_;
  std::array<Slot, 3> slots_;
  size_t shownMemberCount_ = 0;
  WeakRef<Effect> callHint_;
  ScreenPanelSlot<CopySHUpdatePanel> guardsPanel_;
};
