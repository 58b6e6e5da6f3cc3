#pragma once
// The own player lies dead: back at the relive point, or at once on the spot. Until then nothing else can be done.
#include "ui/kit/text/count_down_label.h"
#include "ui/kit/windows/pop_up.h"

class SceneRelivePanel : public PopUp {
 public:
  SceneRelivePanel();

 private:
  void tick();
  void showLock();
  void reliveHere();
  void addShortcuts();
  CountDownLabel count_;
  int frames_ = 0, locked_ = 5;  // seconds until the relive point can be chosen
};
