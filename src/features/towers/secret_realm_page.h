#pragma once
// The secret realm's page. Each floor can be passed once a day, in order. For gold, floors of earlier days can be won without a fight.
// Nothing opens this page.
#include "ui/kit/controls/rows_by_id.h"
#include "ui/kit/view.h"

class SceneTryCopyMJPanel : public View {
 public:
  SceneTryCopyMJPanel();

 private:
  void selectFloor(int floor);
  void scrollToSelected();
  void scrollHandler();
  void checkAndEnter();
  void enterCopy();
  int sweepCost() const;
  void refreshSweepButton();
  void sweep();

  int floorCount_ = 0, selectedFloor_ = 1;
  RowsById rows_;
};
