#pragma once
#include "engine/scene/label.h"

struct SkillTemplateInfo;

// The name of a skill that was cast. It shrinks from a large size onto a backdrop beside the target and fades in. The name is drawn as text
// unless there is a picture of it. A single node draws everything, because a fight shows many such names.
class SceneSkillView : public RimLabel {
 public:
  static void show(const SkillTemplateInfo& skill, Point position, Colour colour);  // position in scene pixels
  explicit SceneSkillView(const SkillTemplateInfo& skill);

 protected:
  void draw(Canvas& canvas, const Affine& transform, Colour tint, int opacity) override;

 private:
  void tick();
  void drawCentred(Canvas& canvas, const Frame& picture, const Affine& transform, float factor, const Paint& paint) const;
  Ref<const Frame> bg_, nameImage_;
  int frame_ = 0;
};
