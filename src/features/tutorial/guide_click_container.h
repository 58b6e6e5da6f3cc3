#pragma once
// The click guide: darkens everything but one target and points at it. A touch anywhere has the effect of a touch on the target, so no step
// can lock the screen. A quick second tap is ignored, because it is not meant for the next step.
#include <array>

#include "engine/scene/sprite.h"

class GuideTipView;
class GuideYellowBoard;
struct NewlyGuildTemplateInfo;

class GuideClickContainer : public Layer {
 public:
  explicit GuideClickContainer(GuideTipView& pointer);
  void showTip(int stepId);  // an id that is not in the table ends the guide
  void close();

 private:
  void darkenAround(Rect target);
  void hideHighlight();
  void performStep();
  void tick(double seconds);
  void showNextStep(const NewlyGuildTemplateInfo& finished);

  GuideTipView& pointer_;
  std::array<Ref<ImageView>, 4> masks_;
  WeakRef<GuideYellowBoard> yellowBoard_;
  const NewlyGuildTemplateInfo* info_ = nullptr;  // the current step
  double timeCount_ = 0;                          // milliseconds that are left of a pause
  int64_t shownAtMs_ = 0;
};
