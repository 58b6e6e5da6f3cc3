#pragma once
// The panel inside a realm: the realm's name, the server's time, and the minutes that the player may still stay.
#include "hud/copies/copy_follow_panel.h"

class SkyDreamLandFollowPanel : public CopyFollowPanel {
 public:
  SkyDreamLandFollowPanel();

 private:
  void infoUpdate();
};
