#pragma once
// The skills of the child companion: all that it has, the four that it uses, and the lottery for new ones.
#include "core/events/child.h"
#include "protocol/child.h"
#include "ui/kit/shared/zhuanpan_award_panel.h"
#include "ui/kit/text/count_down_label.h"
#include "ui/kit/windows/base_panel.h"
#include "ui/kit/windows/panel_slot.h"

class ChildSkillPanel : public BasePanel {
 public:
  explicit ChildSkillPanel(std::function<void()> back);
  void dispose() override;

 private:
  void update();
  void fusionUpdate();
  void showSkillDetails(int position);
  void showProperties(const ChildSkill& skill, bool atTop);
  void showDrawTimer();
  void equip();
  void refine();
  void askDraw(int count);
  void startDraw(int count);
  void drawTick();
  void awardReturn(const std::vector<DrawnSkill>& drawn);

  int position_ = 0;
  int draws_ = 0, drawFrames_ = 0, agreedGold_ = 0;
  CountDown refineLock_;
  CountDownLabel drawTimer_;
  PanelSlot<ZhuanpanAwardPanel> awards_;
};
