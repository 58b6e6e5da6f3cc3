#pragma once
// The world map. It shows where the player is, and a tap on another place takes the hero there.
#include "ui/kit/windows/pop_up.h"

class SceneMapPanel : public PopUp {
 public:
  SceneMapPanel();

 private:
  void addPlace(int place, int mapId);
  void travel(int mapId);
  void updateTime();
  void bob();
  int age_ = 0;  // frames since the panel opened
};
