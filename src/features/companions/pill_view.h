#pragma once
// Shows how many pills of one kind the companion has taken, with a button that feeds it as many as it can take now.
#include "data/model/companions/companions.h"
#include "ui/kit/view.h"

class PillView : public View {
 public:
  PillView(Companion& companion, CompanionFacts::Pill pill);

 private:
  void update();
  void feedPills();
  Companion& companion_;
  CompanionFacts::Pill pill_;
};
