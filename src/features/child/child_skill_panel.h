#pragma once
// The skills of the child companion: all that it has, the four that it uses, and the lottery for new ones.
#include "core/events/child.h"
#include "protocol/child.h"
#include "ui/kit/rewards/zhuanpan_award_panel.h"
#include "ui/kit/text/count_down_label.h"
#include "ui/kit/windows/base_panel.h"
#include "ui/kit/windows/panel_slot.h"

class ChildSkillPanel : public BasePanel {
 public:
  explicit ChildSkillPanel(std::function<void()> back);

 private:
  void update();
  void fusionUpdate();
  void showSkillDetails(int slotNumber);
  void showProperties(const ChildSkill& skill, bool isAtTop);
  void showDrawTimer();
  void equip();
  void refine();
  void askDraw(int count);
  void startDraw(int count);
  void finishDraw();
  void awardReturn(const ChildDrawnSkills& drawn);

  int selectedSlotNumber_ = 0;
  int drawCount_ = 0, agreedPrice_ = 0;
  CountDown refineCooldown_;
  CountDownLabel drawTimer_;
  ScreenPanelSlot<ZhuanpanAwardPanel> awards_{*this};
};
