#pragma once
// What chests, monsters and bosses leave behind in the realms.
#include "ui/kit/windows/pop_up.h"

class SkyDreamLandAwardPanel : public PopUp {
 public:
  SkyDreamLandAwardPanel();
};
