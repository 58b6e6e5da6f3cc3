#pragma once
// The loot of chests, monsters and bosses in the realms.
#include "ui/kit/windows/pop_up.h"

class SkyDreamLandAwardPanel : public PopUp {
 public:
  SkyDreamLandAwardPanel();
};
