#pragma once
// The busy overlay, which blocks all touches while the game waits for the server.
#include "ui/kit/effects/effect.h"
#include "ui/kit/view.h"

class LoginView : public View {
 public:
  LoginView();

 private:
  void updateWheel(double seconds);
  WeakRef<Effect> effect_;
  double waitedSeconds_ = 0;  // since the view was opened
};
