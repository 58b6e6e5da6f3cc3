#pragma once
// The forge's page for the martial soul: eight parts in a ring, upgraded in turn. Failed upgrades add wish points until success is certain.
#include "features/forge/forge_tab.h"
#include "ui/kit/controls/auto_run.h"
#include "ui/kit/effects/effect.h"

class EquipWuhunView : public ForgeTab {
 public:
  EquipWuhunView();
  void initEvent() override;
  void setup() override;
  void stopTick() override { autoRun_.stop(); }

 private:
  void infoUpdate(bool hasRisen);
  void wishUpdate();
  void showPart(int part);
  void showStage();
  void showNextAttempt();
  void showWish();
  void showStageTip();
  void startAuto();  // starts the automatic upgrades, or stops them if they are running
  bool requestAttempt();

  AutoRun autoRun_;
  WeakRef<Effect> marker_;  // on the part that is upgraded next
  int wish_ = 0;            // the wish points that are shown
};
