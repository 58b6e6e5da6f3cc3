#pragma once
// The character at a glance, and the next step of the awakening.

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
