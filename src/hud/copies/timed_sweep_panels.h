#pragma once
// Panels for sweeps that take time on the server: one to choose the number of sweeps, and one to pay for finishing them immediately.
// Nothing opens them.
#include "core/server_time.h"
#include "data/model/goods/rewards.h"
#include "ui/kit/windows/pop_up.h"

class SceneCopySweepPanel : public PopUp {
 public:
  SceneCopySweepPanel(int copyId, int missionId, const Rewards& rewards, int maxCount);

 private:
  void showBoss();
  void sweep();
  int copyId_, missionId_, sweepCount_ = 0;
};

class SceneCopySweepTimePanel : public PopUp {
 public:
  SceneCopySweepTimePanel(int copyId, ServerTime endTime);

 private:
  int64_t secondsLeft() const;
  void tick();
  void speedUp();
  int copyId_;
  ServerTime endTime_;
};
