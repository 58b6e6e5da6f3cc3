#pragma once
// The world map. It shows where the player is, and a tap on another place takes the hero there.
#include "ui/kit/windows/pop_up.h"

class SceneMapPanel : public PopUp {
 public:
  SceneMapPanel();

 private:
  void showMapButton(int buttonNumber, int mapId);
  void travelTo(int mapId);
  void updateTime();
  void moveRealmsButton();
  int frameCount_ = 0;
};
