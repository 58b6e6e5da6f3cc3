#pragma once
// Lets the player choose between the two kinds of accounts of a distribution channel. Covers the login screen until the login.
#include "ui/kit/view.h"

class StartSubLoginView : public View {
 public:
  StartSubLoginView();
};
