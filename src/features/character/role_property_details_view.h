#pragma once
// The hero's attributes, each with a line that explains it.

#include "ui/kit/view.h"

class RolePropertyPanel;

class RolePropertyDetailsView : public View {
 public:
  explicit RolePropertyDetailsView(RolePropertyPanel& host);
  void updateView();
};
