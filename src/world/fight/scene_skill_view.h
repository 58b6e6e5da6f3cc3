#pragma once
#include "engine/scene/label.h"

struct SkillTemplateInfo;

// The name of a skill that was cast: it comes down large beside its target and fades in.
class SceneSkillView : public RimLabel {
 public:
  static void show(const SkillTemplateInfo& skill, Point place, Colour colour);  // scene pixels
  SceneSkillView();

 private:
  void tick();
  int frame_ = 0;
};
