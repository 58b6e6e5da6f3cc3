#pragma once
// A skill as a card: grey until it is learned, with an arrow while it can be upgraded.

#include "ui/kit/view.h"

struct SkillTemplateInfo;

int learnedLevel(const SkillTemplateInfo& skill);  // 0 if not learned
std::string skillIconPath(std::string_view icon);

class SkillItemGrid : public View {
 public:
  SkillItemGrid() : View("SkillItemView") {}

  void setSkillTemplate(const SkillTemplateInfo* skill);  // nullptr hides the card
  const SkillTemplateInfo* getSkillTemplate() const { return skill_; }
  void updateInfo();
  bool canUpgrade() const { return canUpgrade_; }  // result of the latest updateInfo()
  void setSelect(bool selected) { show("select_icon", selected); }
  void hideUpIcon() { show("up_icon", false); }

 private:
  const SkillTemplateInfo* skill_ = nullptr;
  bool canUpgrade_ = false;
};
