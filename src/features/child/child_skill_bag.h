#pragma once
// The book of all skills that the child knows: six pages of ten skills.
#include "ui/kit/view.h"

class PageDots;

class ChildSkillBag : public View {
 public:
  explicit ChildSkillBag(std::function<void(int position)> chosen);

 private:
  static constexpr int CELLS = 10;
  void setPage(int page);  // counted from 0
  void updatePage() { drawPage(0); }
  void drawPage(int marked);  // `marked`: position of the selected skill, 0 = none
  void select(int position);

  std::function<void(int)> chosen_;
  PageDots& dots_;
  int page_ = 0;
};
