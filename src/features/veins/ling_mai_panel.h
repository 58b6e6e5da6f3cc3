#pragma once
// The page of the spirit vein: a ring of eight points, the attributes that they add, and the button that tries to light the next point.

#include "ui/kit/controls/auto_run.h"
#include "ui/kit/effects/effect.h"
#include "ui/kit/windows/base_panel.h"

class LingMaiPanel : public BasePanel {
 public:
  LingMaiPanel();
  void dispose() override;

 private:
  void shown(bool onScene) override;

  void press();
  void startAuto();
  bool doOneTime();  // tries to light the next point; if not allowed, tells the player why and returns false
  void guideUpdate() { doOneTime(); }
  void lingMaiUpdateHandler();

  void updateButton();
  void updateNumber();
  void updatePoints();
  void updateNextPoint();
  void updateStage();
  void showStageTip();

  int total_, luck_;  // the values that are shown
  WeakRef<Effect> marker_;
  AutoRun auto_;
};
