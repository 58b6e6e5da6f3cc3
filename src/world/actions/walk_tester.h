#pragma once
// Auto-walk for the local player: to a point, a character or an object, also on other maps. It finds the path and reports it to the server.
#include <functional>
#include <vector>

#include "core/events/trigger.h"
#include "engine/base/geometry.h"
#include "engine/base/ref.h"
#include "protocol/drop_pickups.h"

class SceneCollectInfo;
class SceneDropInfo;
struct MonsterTemplateInfo;

class WalkTester : public Owner {
 public:
  WalkTester();
  bool canWalk() const;

  // Walks to a place, or until `stopDistance` pixels before it, and then calls `onArrival`. Does nothing if there is no path. `force` also
  // moves a player who is held in place, for example by a buff.
  void doWalk(MapPlace target, float stopDistance = 0, std::function<void()> onArrival = {}, bool force = false);
  void walkAlong(std::vector<Point> path, std::function<void()> onArrival = {});  // walks along a path that is known to be free
  void stopMoving();                                                              // also stops gathering
  void stopWalk();
  void continueErrand();  // called when a map is ready: continues what the player came to this map for

  // Walks that the player asks for. Most of them end auto-fight.
  void walkToPoint(MapPlace destination);
  void walkToPoint(Point destination);                      // on the current map
  bool walkToNpc(int npcId);                                // and opens its dialogue; returns false if there is no such NPC
  void walkToGate(int gateId);                              // and passes through it
  void passGate(int gateId);                                // passes through a gate at which the player already stands
  void walkToCollect(const Ref<SceneCollectInfo>& object);  // and gathers it
  void walkToCollectTemplate(int templateId);               // and gathers the nearest object of this kind
  void gatherNearestOrWait(int templateId);   // gathers the nearest known object of this kind; if there is none, waits until one appears
  void walkToMonsterTemplate(int monsterId);  // and starts auto-fight there
  static void startHunt(const MonsterTemplateInfo& row);  // called when the player has reached monsters of this kind: starts auto-fight
  bool tapGround(Point destination);  // walks there; returns false if the current walk goes on, because only a second tap ends it

  void walkToNextPointAFK(std::function<void()> onArrival);  // to the next point of the patrol route
  void doDrop(SceneDropInfo& drop);                          // asks the server for the drop at any distance, if the bag has room
  void pickUpTapped(SceneDropInfo& drop);  // picks up a drop that the player tapped, or tells the player why it is not possible

 private:
  std::vector<Point> getAStarPath(Point start, Point end, float stopDistance) const;
  void startNewWalk();
  void clearPath();

  // Marks the new walk as started by a quest or a link, so that only a second tap on the ground ends it.
  void requireSecondTap() {
    doubleClickCancel_ = true;
    clickCount_ = 0;
  }
  void onWalkToPoint(MapPlace destination) {
    walkToPoint(destination);
    requireSecondTap();
  }
  void onWalkToNpc(int id) {
    if (walkToNpc(id)) requireSecondTap();
  }
  void onWalkToMonster(int id) {
    walkToMonsterTemplate(id);
    requireSecondTap();
  }
  void onWalkToCollect(int id) {
    walkToCollectTemplate(id);
    requireSecondTap();
  }

  DropPickups pickups_;
  bool doubleClickCancel_ = false;  // only a second tap on the ground ends this walk
  int clickCount_ = 0;              // taps on the ground during such a walk
  int lastGateId_ = 0;              // id of the gate passed on this walk, 0 = none
};
