#pragma once
// The map of the world: where the player is, and a quick way to the other places.
#include "ui/kit/windows/pop_up.h"

class SceneMapPanel : public PopUp {
 public:
  SceneMapPanel();

 private:
  void addPlace(int place, int mapId);
  void travel(int mapId);
  void updateTime();
  void bob();
  int age_ = 0;  // frames
};
