#pragma once
// The guide to growing stronger: a card for each source of combat power, with its grade and the way to where it is raised.
#include "ui/kit/windows/pop_up.h"

class FightsUpPanel : public PopUp {
 public:
  FightsUpPanel();
};
