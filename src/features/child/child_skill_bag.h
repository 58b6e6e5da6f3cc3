#pragma once
// The book of all skills that the child knows: six pages of ten skills.
#include "ui/kit/view.h"

class PageDots;

class ChildSkillBag : public View {
 public:
  explicit ChildSkillBag(std::function<void(int skillSlot)> onSelected);

 private:
  static constexpr int SKILLS_PER_PAGE = 10;
  void setPage(int page);  // counted from 0
  void updatePage() { refreshCells(0); }
  void refreshCells(int selectedSkillSlot);  // 0 = none
  void select(int skillSlot);

  std::function<void(int)> onSelected_;
  PageDots& dots_;
  int page_ = 0;
};
