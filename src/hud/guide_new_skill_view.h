#pragma once
// A new skill, shown large before it flies to its place on the skill bar.
#include "ui/kit/view.h"

struct SkillTemplateInfo;

class GuideNewSkillView : public View {
 public:
  GuideNewSkillView(const SkillTemplateInfo& skill, std::function<void()> onClose);  // called after a tap anywhere or after some seconds
  void hideBg();  // removes the background, so that the screen can be touched again

 private:
  void tick(double seconds);
  double secondsLeft_ = 5;
  std::function<void()> onClose_;
};
