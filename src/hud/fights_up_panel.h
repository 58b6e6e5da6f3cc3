#pragma once
// The guide to more combat power: a card for each source of power, with its grade and a button that leads to where it can be increased.
#include "ui/kit/windows/pop_up.h"

class FightsUpPanel : public PopUp {
 public:
  FightsUpPanel();
};
