#pragma once
// The click guide: darkens all but one target and points at it. A touch anywhere does what a touch on the target would, so no
// step can lock the screen. A second quick tap is not for the next step.
#include <array>

#include "engine/scene/sprite.h"

class GuideTipView;
class GuideYellowBoard;
struct NewlyGuildTemplateInfo;

class GuideClickContainer : public Layer {
 public:
  explicit GuideClickContainer(GuideTipView& pointer);
  void showTip(int stepId);  // an unknown one ends the guide
  void close();

 private:
  void darkenAround(Rect target);
  void hideHighlight();
  void touch();
  void tick(double seconds);
  void goOn(const NewlyGuildTemplateInfo& done);

  GuideTipView& pointer_;
  std::array<Ref<ImageView>, 4> masks_;
  WeakRef<GuideYellowBoard> yellowBoard_;
  const NewlyGuildTemplateInfo* info_ = nullptr;
  double timeCount_ = 0;  // milliseconds that are left of a pause
  int64_t shownAt_ = 0;
};
