#pragma once
#include "engine/scene/label.h"

struct SkillTemplateInfo;

// The name of a skill that was cast: it comes down large onto a backdrop beside its target and fades in. It is lettered, unless
// a sheet has a picture of the name. One node draws all of it, as a fight shows many.
class SceneSkillView : public RimLabel {
 public:
  static void show(const SkillTemplateInfo& skill, Point place, Colour colour);  // scene pixels
  explicit SceneSkillView(const SkillTemplateInfo& skill);

 protected:
  void draw(Canvas& canvas, const Affine& place, Colour tint, int opacity) override;

 private:
  void tick();
  void drawCentred(Canvas& canvas, const Frame& picture, const Affine& place, float factor, const Paint& paint) const;
  Ref<const Frame> bg_, nameImage_;
  int frame_ = 0;
};
