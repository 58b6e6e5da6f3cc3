#pragma once
// Teleports the local player. `arrived` is called at the destination, once the map has been entered.
#include <functional>

#include "core/events/trigger.h"
#include "engine/base/ref.h"

class WalkTester;

class FlyTester : public Owner {
 public:
  explicit FlyTester(WalkTester& walkTester);

  void doFly(MapPlace place, std::function<void()> arrived = {});  // walks when it is near
  void flyToNpc(int npcId);                                        // and speaks to it
  void flyToGate(int gateId);
  void flyToMonster(int monsterId);   // and fights there by itself
  void flyToCollect(int templateId);  // and gathers the nearest of its kind

  static bool canJumpMap();          // tells the player why not
  static void doJumpMap(int mapId);  // to where one enters that map
  void backCity();

 private:
  void toPoint(const MapPlace& place) { doFly(place); }
  void jumpToMap(int mapId);
  WalkTester& walkTester_;
};
