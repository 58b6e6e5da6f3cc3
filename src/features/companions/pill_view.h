#pragma once
// One of the three kinds of pills: how many the companion has taken, and a button for all that it can take now.
#include "data/model/companions/companions.h"
#include "ui/kit/view.h"

class PillView : public View {
 public:
  PillView(Companion& companion, CompanionFacts::Pill pill);

 private:
  void update();
  void feed();
  Companion& companion_;
  CompanionFacts::Pill pill_;
};
