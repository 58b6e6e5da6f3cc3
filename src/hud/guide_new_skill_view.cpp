#include "hud/guide_new_skill_view.h"

#include "core/paths.h"
#include "core/ticks.h"
#include "data/static/hero/skill_template.h"
#include "engine/app/app.h"
#include "engine/app/touches.h"
#include "hud/scene_skill_item_view.h"

GuideNewSkillView::GuideNewSkillView(const SkillTemplateInfo& skill, std::function<void()> seen)
    : View("guideNewSkillView"), seen_(std::move(seen)) {
  auto [width, height] = app().windowSize();
  picture("bg_image", paths::getUISource("outPic/guide_newSkill_bg.png"));
  picture("skill_icon", skillIcon(skill.iconPath));
  set("nameLabel", skill.name);
  onTap("bg", [this] { seen_(); }, Click::Silent);
  at<Widget>("bg").touchRoom(2 * width, 2 * height);
  ticks().addTick(&GuideNewSkillView::tick, this);
}

void GuideNewSkillView::tick(double seconds) {
  if (touches().reach(at<Widget>("bg")) && (left_ -= seconds) <= 0) seen_();
}

void GuideNewSkillView::hideBg() {
  ticks().removeTick(&GuideNewSkillView::tick, this);
  show("bg", false);
}
