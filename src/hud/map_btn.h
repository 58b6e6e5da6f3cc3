#pragma once
// The name of the map and the server's time. A tap opens the world map.
#include "ui/kit/view.h"

class MapBtn : public View {
 public:
  MapBtn();

 private:
  void tick();
  int currentMapId_ = 0;
  int64_t shownMinute_ = -1;  // the displayed time in minutes; -1 before the first display
};
