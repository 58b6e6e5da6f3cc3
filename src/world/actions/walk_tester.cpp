/*
 * Moves the local player on foot and runs an action on arrival. The public walks look up a
 * destination and pass it to doWalk(), which finds a path, reports it to the server and starts the
 * figure. If the destination is on another map, doWalk() requests a jump and leaves the rest as an
 * errand, which continueErrand() resumes there. Walks that the player starts go through
 * startNewWalk() first, which ends the fight and resets the state of the previous walk.
 */
#include "world/actions/walk_tester.h"

#include <utility>

#include "core/events/copies.h"
#include "core/events/scene.h"
#include "core/global_manager.h"
#include "core/notice.h"
#include "core/texts.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/world/collect_template.h"
#include "data/static/world/gate_template.h"
#include "data/static/world/monster_template.h"
#include "data/static/world/npc_template.h"
#include "engine/base/chance.h"
#include "protocol/world.h"
#include "ui/kit/windows/container_manager.h"
#include "world/actions/fly_tester.h"
#include "world/actions/show_rules.h"
#include "world/map/a_star.h"
#include "world/objects/scene_info.h"
#include "world/scene/scene_module.h"

using namespace GlobalEventType;

namespace {
// Distances in pixels.
constexpr float MIN_WALK_DISTANCE = 2;
constexpr float MIN_RIDE_DISTANCE = 600;  // for a longer way, the player mounts first
constexpr float NPC_STOP_DISTANCE = 100, COLLECT_STOP_DISTANCE = 60, PATROL_STOP_DISTANCE = 10;  // from the target to the end of the walk
constexpr float MIN_NEXT_PLACE_DISTANCE = 200;  // to the place where the search for an object goes on

MapPlace onCurrentMap(Point position) { return {globalData.currentMapId, position}; }

bool isGathering(int templateId) {
  // If nothing is being gathered, no object is found for the id and the result is false.
  auto object = sceneInfo().sceneCollectList.getCollect(selfOnMap()->getCollectId());
  return object && object->getTemplate().templateId == templateId;
}

// While the client waits at a gate, the server may already have changed the map, and would take reported positions for places on the
// new map.
bool isWaitingAtGate() { return globalManager.sceneModule && globalManager.sceneModule->isWaitingForMap(); }

void sendStop() {
  if (isWaitingAtGate()) return;
  auto position = MapPoint::of(selfOnMap()->getPosition());
  // A path that consists only of the current position tells the server that the walk is over.
  SceneMessageSender::sendWalk(selfOnMap()->getObjId(), {position});
  selfOnMap()->reportPosition(position, PlayerMoveStepRequest::STOPPED);
}
}  // namespace

WalkTester::WalkTester() {
  bus().addEventListener(copy_left, &WalkTester::clearPath, this);
  bus().addEventListener(trigger_walkToPoint, &WalkTester::onWalkToPoint, this);
  bus().addEventListener(trigger_walkToNpc, &WalkTester::onWalkToNpc, this);
  bus().addEventListener(trigger_walkToMonster, &WalkTester::onWalkToMonster, this);
  bus().addEventListener(trigger_walkToCollect, &WalkTester::onWalkToCollect, this);
  bus().addEventListener(trigger_stopMoving, &WalkTester::stopMoving, this);
}

bool WalkTester::canWalk() const { return selfOnMap() && selfOnMap()->isCanMove(); }

std::vector<Point> WalkTester::getAStarPath(Point start, Point end, float stopDistance) const {
  // The single point tells doWalk() that the player is close enough, so that it handles this as an
  // arrival.
  if (stopDistance > 0 && distance(start, end) <= stopDistance) return {start};
  std::vector<Point> path = globalManager.astar->findPath(start, end);
  sceneInfo().sceneMapList.cutPathEnd(path, stopDistance);
  return path;
}

// `onArrival` also runs if the player is already there, but not if no walk can be started. `force`
// overrides a ban on moving, but not a jump in progress.
void WalkTester::doWalk(MapPlace target, float stopDistance, std::function<void()> onArrival, bool force) {
  auto player = selfOnMap();
  if (!player || player->stateInfo.isJumping || !(force || player->isCanMove())) return;
  // Gathering ends even if no path is found afterwards.
  player->setCollectId(-1);
  if (target.mapId != globalData.currentMapId) {
    if (!FlyTester::canJumpMap()) return;
    FlyTester::doJumpMap(target.mapId);  // also clears `errand`, which is therefore set afterwards
    selfInfo().errand = {target.mapId, [=, this] { doWalk(target, stopDistance, onArrival); }};
    return;
  }
  Point position = player->getPosition();
  // For a tiny distance the search is skipped, and the position itself serves as the path.
  auto path =
      distance(position, target.point) < MIN_WALK_DISTANCE ? std::vector{position} : getAStarPath(position, target.point, stopDistance);
  if (path.empty()) return;
  // Measured in a straight line to the end of the shortened path, not along its corners.
  float walkDistance = distance(position, path.back());
  if (walkDistance < MIN_WALK_DISTANCE) {
    stopWalk();
    // The path of one point goes through the usual arrival, so callers need no special case.
    return player->setPath({position}, std::move(onArrival));
  }
  if (distance(path.back(), player->pathTarget) < MIN_WALK_DISTANCE) return;  // the player is already walking there
  // A way of 700 pixels is ridden, while one of exactly 600 is still walked.
  if (walkDistance > MIN_RIDE_DISTANCE)
    sceneInfo().scenePlayerList.doRider(true, false);  // no message on failure, because the player did not ask for the mount
  walkAlong(std::move(path), std::move(onArrival));
}

void WalkTester::walkAlong(std::vector<Point> path, std::function<void()> onArrival) {
  // Neither sends nor moves anything, so the positions on the client and the server stay
  // consistent.
  if (isWaitingAtGate()) return;
  std::vector<MapPoint> reportedPath;
  for (Point corner : path) reportedPath.push_back(MapPoint::of(corner));
  // Sent before the walk starts, because the progress reports refer to the points of this path by
  // index.
  SceneMessageSender::sendWalk(selfOnMap()->getObjId(), std::move(reportedPath));
  // A new walk replaces whatever was still to be done on another map.
  selfInfo().errand = {};
  selfOnMap()->setPath(std::move(path), std::move(onArrival));
}

void WalkTester::continueErrand() {
  // Emptied before the action runs, because the action may store a new errand, for example for a
  // further jump.
  auto errand = std::exchange(selfInfo().errand, {});
  // Map 0 stands for any map. An errand for a different map is dropped, not kept for later.
  if (errand.goOn && (errand.mapId == 0 || errand.mapId == globalData.currentMapId)) errand.goOn();
}

// Does not report the stop, because the server has already removed the player from this map.
void WalkTester::clearPath() {
  selfInfo().errand = {};
  if (!selfOnMap()) return;
  selfOnMap()->walkStop();
  // Ends auto-fight and makes AttackTester forget the tapped skills.
  bus().dispatch(trigger_hangUp, false);
}

// Also ends gathering, and reports the position even if the player was standing.
void WalkTester::stopMoving() {
  auto player = selfOnMap();
  if (!player) return;
  player->walkStop();
  player->setCollectId(-1);
  sendStop();
}

// Unlike stopMoving(), this leaves gathering alone and sends nothing if the player is not walking.
void WalkTester::stopWalk() {
  if (!selfOnMap() || !selfOnMap()->isWalking) return;
  selfOnMap()->walkStop();
  sendStop();
}

void WalkTester::startNewWalk() {
  bus().dispatch(scene_stopAfk);
  doubleClickCancel_ = false;
  // Allows the gate used last to be passed again. This has to happen before the walk, whose
  // arrival compares the gate with this value.
  lastGateId_ = 0;
}

void WalkTester::walkToPoint(MapPlace destination) {
  startNewWalk();
  doWalk(destination);
}

void WalkTester::walkToPoint(Point destination) { walkToPoint(onCurrentMap(destination)); }

bool WalkTester::walkToNpc(int npcId) {
  auto* npc = allTemplates::npcTemplateList->getTemplate(npcId);
  if (!npc) return false;
  startNewWalk();
  doWalk({npc->mapId, {static_cast<float>(npc->sceneX), static_cast<float>(npc->sceneY)}}, NPC_STOP_DISTANCE,
         [npcId] { layers().showNpcPanel(npcId); });
  // True means that the NPC exists, not that a walk has started.
  return true;
}

void WalkTester::walkToGate(int gateId) {
  auto* gate = allTemplates::gateTemplateList->getTemplate(gateId);
  if (!gate) return;
  startNewWalk();
  // passGate() may already have been called for this gate during the walk, and the comparison
  // prevents a second passage.
  doWalk({gate->mapId, gate->pos()}, 0, [this, gateId] {
    if (lastGateId_ != gateId) passGate(gateId);
  });
}

void WalkTester::passGate(int gateId) {
  lastGateId_ = gateId;
  // An errand left from before must not continue behind the gate.
  selfInfo().errand = {};
  globalManager.sceneModule->gotoMap(gateId);
}

void WalkTester::walkToCollect(const Ref<SceneCollectInfo>& object) {
  if (!selfOnMap() || selfOnMap()->getCollectId() == object->getObjId()) return;  // the player is already gathering this object
  if (!object->canCollect(*selfOnMap(), true)) return;
  startNewWalk();
  // The object is held weakly because it may vanish during the walk. Its template is captured
  // separately, since it is needed in exactly that case.
  doWalk(onCurrentMap(object->getPosition()), COLLECT_STOP_DISTANCE, [this, target = WeakRef(object), &row = object->getTemplate()] {
    if (target) selfOnMap()->setCollectId(static_cast<int>(target->getObjId()));
    else if (row.canAFK) walkToCollectTemplate(row.templateId);  // another player was faster
  });
}

// Walks to the nearest known object of this kind. If there is none, walks to another place where such objects appear, and waits for one.
void WalkTester::walkToCollectTemplate(int templateId) {
  auto* row = allTemplates::collectTemplateList->getTemplate(templateId);
  if (!row || !selfOnMap() || isGathering(templateId)) return;
  Point start = selfOnMap()->getPosition(), destination = row->randomPoint;
  if (auto object = sceneInfo().sceneCollectList.getNearlyCollectByTemplateId(templateId, start)) return walkToCollect(object);
  if (row->mapId == globalData.currentMapId) {
    // A copy, because the places nearby are removed from it.
    auto places = row->places;
    // A place 150 pixels away is left out and one at 250 stays, so the player does not wait where
    // nothing was found. If none is left, the random point chosen above is used.
    std::erase_if(places, [start](Point each) { return distance(each, start) < MIN_NEXT_PLACE_DISTANCE; });
    if (!places.empty()) destination = chance::pick(places);
  }
  // Calls doWalk() directly, so that auto-fight is not ended by the search.
  doWalk({row->mapId, destination}, 0, [this, templateId] { gatherNearestOrWait(templateId); });
}

void WalkTester::gatherNearestOrWait(int templateId) {
  if (!selfOnMap()) return;
  if (auto object = sceneInfo().sceneCollectList.getNearlyCollectByTemplateId(templateId, selfOnMap()->getPosition()))
    return walkToCollect(object);
  // Nothing is there yet, so the player only remembers the kind of object to wait for.
  selfOnMap()->awaitedCollectTemplateId = templateId;
}

void WalkTester::walkToMonsterTemplate(int monsterId) {
  auto* row = allTemplates::monsterTemplateList->getTemplate(monsterId);
  if (!row) return;
  startNewWalk();
  doWalk({row->sceneId, row->rndPoints}, 0, [row] { startHunt(*row); });
}

void WalkTester::startHunt(const MonsterTemplateInfo& row) {
  sceneInfo().setCurrentSelectObjInfo({});  // otherwise auto-fight would return to the previous target
  bus().dispatch(trigger_hangUp, true);
  // Set after the event, because startAFK() clears the hunt.
  sceneInfo().afkInfo.hunt = {row.monsterId, row.rndPoints};
}

void WalkTester::walkToNextPointAFK(std::function<void()> onArrival) {
  auto* next = sceneInfo().afkInfo.getNextPathPoint();
  if (!next) return;
  // `onArrival` is called without a test, so callers must not pass an empty function.
  doWalk(onCurrentMap(*next), PATROL_STOP_DISTANCE, [onArrival = std::move(onArrival)] {
    onArrival();
    // The index advances only on arrival, so an interrupted patrol heads for the same point again.
    sceneInfo().afkInfo.setIndexAdd();
  });
}

bool WalkTester::tapGround(Point destination) {
  if (!selfOnMap()) return false;
  bool isUnderway = selfOnMap()->isWalking && !selfOnMap()->stateInfo.doingAttack();  // a walk that only follows an enemy does not count
  // While the walk is protected, the first tap only shows a message, and the next one changes the
  // destination. The result tells the caller whether the tap was accepted.
  if (isUnderway && doubleClickCancel_ && clickCount_ == 0) {
    ++clickCount_;
    notice().showTip(texts("MapController.text1"));
    return false;
  }
  // A tap on blocked ground leads to a point that the player can reach.
  walkToPoint(globalManager.astar->findReachablePoint(destination, selfOnMap()->getPosition()));
  return true;
}

void WalkTester::doDrop(SceneDropInfo& drop) {
  if (!models::goodsInfoList->hasRoomFor(drop.templateId)) return;
  // Makes canPickup() refuse this drop until it is tapped, so that the same request is not sent
  // repeatedly.
  drop.localPickEnable = false;
  pickups_.sendGetDrop(static_cast<int>(drop.getObjId()));
}

void WalkTester::pickUpTapped(SceneDropInfo& drop) {
  drop.localPickEnable = true;  // an earlier request may have been refused
  if (selfOnMap() && ShowRules::canPickup(drop, true)) doDrop(drop);
}
