#pragma once
// The page of the spirit vein: a layer of eight points, the attributes that they add, and the button that tries to light the next point.

#include "ui/kit/controls/auto_run.h"
#include "ui/kit/effects/effect.h"
#include "ui/kit/windows/base_panel.h"

class LingMaiPanel : public BasePanel {
 public:
  LingMaiPanel();

 private:
  void onSceneChange(bool onScene) override;

  void onTapButton();
  void startAuto();
  bool doOneTime();  // if it is not allowed, tells the player why and returns false
  void guideUpdate() { doOneTime(); }
  void lingMaiUpdateHandler();

  void updateButton();
  void updateNumber();
  void updatePoints();
  void updateNextPoint();
  void updateStage();
  void showStageTip();

  int shownPointCount_, shownLuck_;
  WeakRef<Effect> nextPointEffect_;
  AutoRun autoRun_;
};
