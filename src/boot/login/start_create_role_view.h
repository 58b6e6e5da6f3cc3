#pragma once
// The screen for creating a hero, where the player chooses a career and a name.
#include "boot/login/random_name.h"
#include "core/career.h"
#include "ui/kit/view.h"

class CareerFigure;
class StartController;

class StartCreateRoleView : public View {
 public:
  explicit StartCreateRoleView(StartController& controller);
  void refuseName(std::string_view reason);  // shows the reason and asks for another name

 private:
  void setCareer(Career career);
  void startSlide(bool toTheLeft);
  void tick();
  void setRandomName();
  void swipe(float distance);
  void create();

  StartController& controller_;
  RandomNameInfo names_;
  CareerFigure& character2_;  // the figure selected before, which moves back
  CareerFigure& character1_;  // the selected figure, which comes forward
  Career currentCareer_{};
  std::string randomName_;  // the latest random name that was put into the input box
  int count_ = 0;           // ticks of the running slide
  float speed_ = 0;         // of the slide, in points per tick
};
