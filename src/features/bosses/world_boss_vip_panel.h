#pragma once
// The three VIP bosses. Each can be fought after it has respawned, or immediately for gold.
#include "core/count_down.h"
#include "ui/kit/windows/base_panel.h"

class WorldBossVipItem : public View {
 public:
  WorldBossVipItem(int copyId, int64_t secondsLeft);

 private:
  void showMission();
  void showTime(int64_t secondsLeft);
  void enterOrAskToPay();

  int copyId_;
  int64_t spentGolds_;  // in gold; 0 if the boss has respawned
  CountDown countDown_;
};

class WorldBossVipPanel : public BasePanel {
 public:
  WorldBossVipPanel();

 private:
  void update();
};
