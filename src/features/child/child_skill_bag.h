#pragma once
// The book of all skills that the child knows: six pages of ten skills.
#include "ui/kit/view.h"

class PageDots;

class ChildSkillBag : public View {
 public:
  explicit ChildSkillBag(std::function<void(int slotNumber)> onSelected);

 private:
  static constexpr int SKILLS_PER_PAGE = 10;
  void setPage(int pageIndex);
  void updatePage() { refreshCells(0); }
  void refreshCells(int selectedSlotNumber);  // 0 = none
  void select(int slotNumber);

  std::function<void(int)> onSelected_;
  PageDots& dots_;
  int pageIndex_ = 0;
};
