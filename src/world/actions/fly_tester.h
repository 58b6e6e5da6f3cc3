#pragma once
// Teleports the local player. `onArrival` is called at the destination, once the map has been entered.
#include <functional>

#include "core/events/trigger.h"
#include "engine/base/ref.h"

class WalkTester;

class FlyTester : public Owner {
 public:
  explicit FlyTester(WalkTester& walkTester);

  void doFly(MapPlace destination, std::function<void()> onArrival = {});  // walks if it is near
  void flyToNpc(int npcId);                                                // to the NPC, and opens its dialogue
  void flyToGate(int gateId);                                              // unused
  void flyToMonster(int monsterId);                                        // and starts auto-fight there
  void flyToCollect(int templateId);                                       // and gathers the nearest object of this kind

  static bool canJumpMap();          // whether the player may teleport to another map; if not, tells the player why
  static void doJumpMap(int mapId);  // teleports the player to the entrance of a map
  void backCity();

 private:
  void flyToPoint(const MapPlace& destination) { doFly(destination); }
  void jumpToMap(int mapId);
  WalkTester& walkTester_;
};
