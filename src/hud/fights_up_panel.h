#pragma once
// Shows how to gain combat power: a card for each source, with its grade and a button that leads to where the player can improve it.
#include "ui/kit/windows/pop_up.h"

class FightsUpPanel : public PopUp {
 public:
  FightsUpPanel();
};
