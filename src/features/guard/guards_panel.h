#pragma once
// The panel on which the team spends its score in the guard dungeon: to call guards of two kinds, and to make them stronger.
#include "protocol/guard_kind.h"
#include "ui/kit/windows/pop_up.h"

class CopySHUpdatePanel : public PopUp {
 public:
  CopySHUpdatePanel();

 private:
  void showCaptions();
  void update();
  void select(GuardKind::Kind kind);
  void updateButtons();
  void upgradeGuard();
  void callGuard();

  GuardKind::Kind selectedKind_ = GuardKind::none;
};
