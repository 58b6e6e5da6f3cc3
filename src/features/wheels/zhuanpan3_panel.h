// The gold wheel, a wheel of fortune. The player gets one spin for every 500 gold bought with real money.
#pragma once
#include "ui/kit/controls/spin.h"
#include "ui/kit/windows/base_panel.h"

struct YuanbaoTemplateInfo;

class Zhuanpan3Panel : public BasePanel {
 public:
  Zhuanpan3Panel();

 private:
  void addSlots();
  void lightSlot(int slotNumber);
  void askToSpin();
  void refreshButtons();
  void countReturn();
  void showWinners();

  const YuanbaoTemplateInfo* info_;  // today's wheel; nullptr if there is none
  LightRun lightRun_;
  std::vector<View*> slots_;
};
