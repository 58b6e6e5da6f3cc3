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

  // Walks to a place, or until `stopDistance` pixels before it, and then calls `arrived`. Does nothing if there is no path. `force` also
  // moves a player who is held in place, for example by a buff.
  void doWalk(MapPlace target, float stopDistance = 0, std::function<void()> arrived = {}, bool force = false);
  void take(std::vector<Point> path, std::function<void()> arrived = {});  // walks along a path that is known to be free
  void stopMoving();                                                       // also stops gathering
  void halt();                                                             // stops the walk but nothing else
  void goOn();  // called when a map is ready: continues what the player came to this map for

  // Walks that the player asks for. Most of them end auto-fight.
  void walkToPoint(MapPlace place);
  void walkToPoint(Point place);                            // on the current map
  void walkToNpc(int npcId);                                // and opens its dialogue
  void walkToGate(int gateId);                              // and passes through it
  void takeGate(int gateId);                                // passes through a gate at which the player already stands
  void walkToCollect(const Ref<SceneCollectInfo>& object);  // and gathers it
  void walkToCollectTemplate(int templateId);               // and gathers the nearest object of this kind
  void walkToNearestCollect(int templateId);  // gathers the nearest known object of this kind; if there is none, waits until one appears
  void walkToMonsterTemplate(int monsterId);  // and starts auto-fight there
  static void hunt(const MonsterTemplateInfo& row);  // called when the player has reached monsters of this kind: starts auto-fight
  bool tapGround(Point place);  // walks there; returns false if the current walk goes on, because only a second tap ends it

  void walkToNextPointAFK(std::function<void()> arrived);  // to the next point of the patrol route
  void doDrop(SceneDropInfo& drop);                        // asks the server for the drop at any distance, if the bag has room
  void clickDrop(SceneDropInfo& drop);  // picks up a drop that the player tapped, or tells the player why it is not possible

 private:
  std::vector<Point> getAStarPath(Point start, Point end, float stopDistance) const;
  void begin();
  void clearPath();

  // Marks the new walk as started by a quest or a link, so that only a second tap on the ground ends it.
  void confirmed() {
    doubleClickCancel_ = true;
    clickCount_ = 0;
  }
  void toPoint(MapPlace place) {
    walkToPoint(place);
    confirmed();
  }
  void toNpc(int id) {
    walkToNpc(id);
    confirmed();
  }
  void toMonster(int id) {
    walkToMonsterTemplate(id);
    confirmed();
  }
  void toCollect(int id) {
    walkToCollectTemplate(id);
    confirmed();
  }

  DropPickups pickups_;
  bool doubleClickCancel_ = false;  // only a second tap on the ground ends this walk
  int clickCount_ = 0;
  int tookGate_ = 0;  // id of the gate passed on this walk, 0 = none
};
