#include "world/actions/walk_tester.h"

#include <utility>

#include "core/global_manager.h"
#include "core/notice.h"
#include "core/texts.h"
#include "protocol/world.h"
#include "world/map/a_star.h"
#include "world/objects/scene_info.h"

namespace {
constexpr float NEAR = 2;                                   // pixels that are no way to go
constexpr float RIDE = 600;                                 // from here on it mounts

Ref<SelfScenePlayerInfo>& self() { return globalData.sceneInfo->scenePlayerList.selfPlayer; }
}

bool WalkTester::canWalk() const { return self() && self()->isCanMove(); }

std::vector<Point> WalkTester::getAStarPath(Point start, Point end, float stopDistance) const {
  if (stopDistance > 0 && distance(start, end) <= stopDistance) return {start};
  std::vector<Point> path = globalManager.astar->findPath(start, end);
  globalData.sceneInfo->sceneMapList.cutPathEnd(path, stopDistance);
  return path;
}

void WalkTester::doWalk(Point target, float stopDistance, std::function<void()> arrived) {
  if (!canWalk()) return;
  auto player = self();
  player->setCollectId(-1);
  Point place = player->getPosition();
  auto path = distance(place, target) < NEAR ? std::vector{place} : getAStarPath(place, target, stopDistance);
  if (path.empty()) return;
  float far = distance(place, path.back());
  if (far < NEAR) return player->setPath({place}, std::move(arrived));
  if (distance(path.back(), player->pathTarget) < NEAR) return;       // it is on its way there
  if (far > RIDE) globalData.sceneInfo->scenePlayerList.doRider(true, false);
  std::vector<MapPoint> corners;
  for (Point corner : path) corners.push_back(MapPoint::of(corner));
  SceneMessageSender::sendWalk(player->getObjId(), std::move(corners));
  player->setPath(std::move(path), std::move(arrived));
}

void WalkTester::walkToPoint(Point target, std::function<void()> arrived, bool doubleClickCancel) {
  doubleClickCancel_ = doubleClickCancel;
  clickCount_ = 0;
  doWalk(target, 0, std::move(arrived));
}

bool WalkTester::tapGround(Point place) {
  if (!self()) return false;
  if (self()->isWalking && doubleClickCancel_ && clickCount_++ == 0) return notice().tip(texts("MapController.text1")), false;
  walkToPoint(place);
  return true;
}
