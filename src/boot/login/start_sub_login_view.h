#pragma once
// The two kinds of accounts of one channel, over the login screen until one of them has logged in.
#include "ui/kit/view.h"

class StartSubLoginView : public View {
 public:
  StartSubLoginView();
};
