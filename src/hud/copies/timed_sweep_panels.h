#pragma once
// A sweep that takes its time on the server: how often it shall run, and paying for it to end at once.
#include "data/model/goods/rewards.h"
#include "ui/kit/windows/pop_up.h"

class SceneCopySweepPanel : public PopUp {
 public:
  SceneCopySweepPanel(int copyId, int missionId, const Rewards& rewards, int maxCount);

 private:
  void showBoss();
  void sweep();
  int copyId_, missionId_, amount_ = 0;
};

class SceneCopySweepTimePanel : public PopUp {
 public:
  SceneCopySweepTimePanel(int copyId, int64_t endTime);  // seconds of the server's clock

 private:
  int64_t secondsLeft() const;
  void tick();
  void speedUp();
  int copyId_;
  int64_t endTime_;
};
