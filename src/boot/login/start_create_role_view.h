#pragma once
// A new hero: his career and his name.
#include "boot/login/random_name.h"
#include "ui/kit/view.h"

class CareerFigure;
class StartController;

class StartCreateRoleView : public View {
 public:
  explicit StartCreateRoleView(StartController& controller);
  void refuseName(std::string_view why);  // and ask for another one

 private:
  void setCareer(int career);
  void slide(bool toTheLeft);
  void tick();
  void setRandomName();
  void swipe(float distance);
  void create();

  StartController& controller_;
  RandomNameInfo names_;
  CareerFigure& character2_;  // steps back behind
  CareerFigure& character1_;  // the one who comes forward
  int currentCareer_ = 0;
  std::string randomName_;  // the last one put into the box
  int count_ = 0;           // ticks of the running slide
  float speed_ = 0;
};
