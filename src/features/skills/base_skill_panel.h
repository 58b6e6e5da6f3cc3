#pragma once
// The base of both skill panels: cards to choose from, and beside them the effects of the selected skill and the cost of its next level.

#include <vector>

#include "ui/kit/windows/base_panel.h"

class BaseGrid;
class SkillItemGrid;
struct SkillTemplateInfo;

class BaseSkillPanel : public BasePanel {
 protected:
  BaseSkillPanel(std::string_view layout, std::string_view topLevelKey);

  static std::vector<const SkillTemplateInfo*> careerSkills();
  void selectSkill(SkillItemGrid* cell);
  void selectASkill();  // if none can be upgraded, selects the first

  std::vector<SkillItemGrid*> gridList_;

 private:
  void refreshSkills();
  void showDetails(const SkillTemplateInfo& skill);
  void showUpgradeNeeds(const SkillTemplateInfo& skill);
  void upgrade();

  View& details_;
  BaseGrid& bookCell_;
  std::string_view topLevelKey_;
  SkillItemGrid* selectedCard_ = nullptr;
};
