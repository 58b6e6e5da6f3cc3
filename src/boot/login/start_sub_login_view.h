#pragma once
// Lets the player choose between the two kinds of accounts of one channel. Covers the login screen until the player has logged in.
#include "ui/kit/view.h"

class StartSubLoginView : public View {
 public:
  StartSubLoginView();
};
