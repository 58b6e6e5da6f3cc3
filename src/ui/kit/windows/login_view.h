#pragma once
// The busy overlay: nothing can be touched while an answer of the server is due.
#include "ui/kit/effects/effect.h"
#include "ui/kit/view.h"

class LoginView : public View {
 public:
  LoginView();

 private:
  void turn(double seconds);
  WeakRef<Effect> effect_;
  double waited_ = 0;  // seconds
};
