#pragma once
// Shows what chests, monsters and bosses in the realms can drop.
#include "ui/kit/windows/pop_up.h"

class SkyDreamLandAwardPanel : public PopUp {
 public:
  SkyDreamLandAwardPanel();
};
