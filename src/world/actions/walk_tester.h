#pragma once
// Auto-walk for the local player: to a point, a character or an object, on other maps too. It finds a path and tells the server.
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

  // To a place, or so near to it; then `arrived` runs. Where there is no way nothing happens. With `force` also while something
  // holds the player.
  void doWalk(MapPlace target, float stopDistance = 0, std::function<void()> arrived = {}, bool force = false);
  void take(std::vector<Point> path, std::function<void()> arrived = {});  // a way that is known to be free
  void stopMoving();                                                       // and gives up what he was at
  void halt();                                                             // only where he is walking
  void goOn();                                                             // a map is ready: he does what has led him there

  // What the player asks for. Auto-fight ends.
  void walkToPoint(MapPlace place);
  void walkToPoint(Point place);                            // on this map
  void walkToNpc(int npcId);                                // and speaks to it
  void walkToGate(int gateId);                              // and through it
  void takeGate(int gateId);                                // the player stands in it
  void walkToCollect(const Ref<SceneCollectInfo>& object);  // and gathers it
  void walkToCollectTemplate(int templateId);               // the nearest of its kind
  void walkToNearestCollect(int templateId);                // the same, as soon as one is in sight
  void walkToMonsterTemplate(int monsterId);                // and fights there by itself
  static void hunt(const MonsterTemplateInfo& row);         // we are there
  bool tapGround(Point place);                              // false: the first tap only asks whether the walk shall end

  void walkToNextPointAFK(std::function<void()> arrived);  // on the round of auto-fight
  void doDrop(SceneDropInfo& drop);                        // asks for it, however far away, if the bag has room
  void clickDrop(SceneDropInfo& drop);                     // the same; the player is told why not

 private:
  std::vector<Point> getAStarPath(Point start, Point end, float stopDistance) const;
  void begin();
  void clearPath();

  // For a quest or a link: the player confirms that the walk shall end.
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
  bool doubleClickCancel_ = false;  // only a second tap ends this walk
  int clickCount_ = 0;
  int tookGate_ = 0;  // on this walk
};
