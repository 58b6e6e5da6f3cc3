#pragma once
// Where the player is, and the server's clock. A touch opens the map of the world.
#include "ui/kit/view.h"

class MapBtn : public View {
 public:
  MapBtn();

 private:
  void tick();
  int currentMapId_ = 0;  // whose name is shown
  int64_t minute_ = -1;   // that is shown
};
