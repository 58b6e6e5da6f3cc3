#pragma once
// The busy overlay, which blocks all touches while the game waits for the server.
#include "ui/kit/effects/effect.h"
#include "ui/kit/view.h"

class LoginView : public View {
 public:
  LoginView();

 private:
  void turn(double seconds);
  WeakRef<Effect> effect_;
  double waited_ = 0;  // seconds since the view was opened
};
