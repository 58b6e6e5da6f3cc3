#pragma once
// The hero's attributes, experience, title and guild, and the next step of the awakening, which gives the hero a second form of the career.

#include "ui/kit/view.h"

class BaseGrid;
class RolePropertyPanel;

class RolePropertyView : public View {
 public:
  explicit RolePropertyView(RolePropertyPanel& host);
  void updateView();

 private:
  void updateExp();
  void updateTitle();
  void updateWakeView();

  BaseGrid& wakeCell_;
};
