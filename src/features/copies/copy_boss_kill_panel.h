#pragma once
// Shows the loot of the boss that was just killed, and closes by itself.
#include "core/count_down.h"
#include "ui/kit/windows/pop_up.h"

class GoodsInfoGrid;
struct BossKill;

class CopyBossKillPanel : public PopUp {
 public:
  CopyBossKillPanel();
  void setData(const BossKill& gains);

 private:
  GoodsInfoGrid& addCell(std::string_view widgetName, int templateId);
  void showSecondsLeft(int secondsLeft);
  GoodsInfoGrid &exp_, &copperCell_;
  CountDown countDown_;
};
