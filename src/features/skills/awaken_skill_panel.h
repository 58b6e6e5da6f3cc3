#pragma once
// The skills of a hero in the second form of the career, four per page, and the three skill plans, one of which fills the skill bar.

#include "features/skills/base_skill_panel.h"
#include "features/skills/skill_choose_panel.h"
#include "ui/kit/windows/panel_slot.h"

class PageDots;

class AwakenSkillPanel : public BaseSkillPanel {
 public:
  AwakenSkillPanel();

 private:
  void addCells();
  void addPlans();
  void showList(bool isCommon);
  int totalPage() const;
  void setPage(int page);
  void turnPage(int step);

  void showPlan(int plan);
  void fillEmptyPlan();
  void refreshPlan();
  void pickSkillForSlot(int slotNumber);
  void putSkill(int slotNumber, int id);
  void activatePlan();

  std::vector<const SkillTemplateInfo*> skillInfoList_;
  PageDots& dots_;
  int currentPage_ = 1;
  int planType_ = 1;  // counted from 1
  ScreenPanelSlot<SkillChoosePanel> skillPicker_{*this};
};
