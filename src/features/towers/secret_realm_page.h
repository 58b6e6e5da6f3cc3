#pragma once
// The secret realm's page. Each floor can be passed once a day, in order. For gold, floors of earlier days can be won without a fight.
#include "ui/kit/controls/rows_by_id.h"
#include "ui/kit/view.h"

class SceneTryCopyMJPanel : public View {
 public:
  SceneTryCopyMJPanel();

 private:
  void select(int floor);
  void scrollToSelected();
  void scrollHandler();
  void tapEnter();
  void enterCopy();
  int sweepCost() const;
  void updateSweep();
  void sweep();

  int floors_ = 0, selected_ = 1;
  RowsById rows_;
};
