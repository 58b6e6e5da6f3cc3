/*
 * Presents a skill with its picture and name, and calls onClose_ after a tap on the background or
 * when the countdown has run out. hideBg ends both ways of closing but leaves the picture and name
 * in place.
 */
#include "hud/guide_new_skill_view.h"

#include "core/ticks.h"
#include "data/static/hero/skill_template.h"
#include "engine/app/app.h"
#include "engine/app/touches.h"
#include "hud/scene_skill_item_view.h"

GuideNewSkillView::GuideNewSkillView(const SkillTemplateInfo& skill, std::function<void()> onClose)
    : View("guideNewSkillView"), onClose_(std::move(onClose)) {
  auto [width, height] = app().windowSize();
  showArt("bg_image", "outPic/guide_newSkill_bg.png");
  showPicture("skill_icon", skillIcon(skill.iconPath));
  set("nameLabel", skill.name);
  onTap("bg", [this] { onClose_(); }, Click::Silent);
  at<Widget>("bg").minTouchSize(2 * width, 2 * height);
  ticks().addTick(&GuideNewSkillView::tick, this);
}

void GuideNewSkillView::tick(double seconds) {
  // The countdown pauses while something else keeps touches from the background.
  if (!touches().canReach(at<Widget>("bg"))) return;
  secondsLeft_ -= seconds;
  // Repeats on each later tick until hideBg or the end of this view stops it, so onClose_ must
  // cope with several calls.
  if (secondsLeft_ <= 0) onClose_();
}

void GuideNewSkillView::hideBg() {
  ticks().removeTick(&GuideNewSkillView::tick, this);
  show("bg", false);
}
