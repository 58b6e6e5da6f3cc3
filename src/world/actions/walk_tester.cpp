#include "world/actions/walk_tester.h"

#include <utility>

#include "core/events/copy.h"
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
#include "engine/base/text.h"
#include "protocol/world.h"
#include "ui/kit/windows/container_manager.h"
#include "world/actions/fly_tester.h"
#include "world/actions/show_rules.h"
#include "world/map/a_star.h"
#include "world/objects/scene_info.h"
#include "world/scene/scene_module.h"

using namespace GlobalEventType;

namespace {
constexpr float NEAR = 2;                                 // distances below this number of pixels need no walk
constexpr float RIDE = 600;                               // pixels; for a longer way, the player mounts first
constexpr float TALK = 100, GATHER = 60, AFK_POINT = 10;  // pixels from the target at which the walk ends
constexpr float NEXT_PLACE = 200;                         // pixels; the search for an object goes on at a place at least this far away

MapPlace here(Point place) { return {globalData.currentMapId, place}; }

bool gathers(int templateId) {
  auto object = sceneInfo().sceneCollectList.getCollect(selfOnMap()->getCollectId());
  return object && object->getTemplate().templateId == templateId;
}

// While the client waits at a gate, the server may already have changed the map, and would take reported positions for places on the
// new map.
bool waitsAtGate() { return globalManager.sceneModule && globalManager.sceneModule->isAtGate(); }

void reportStop() {
  if (waitsAtGate()) return;
  auto place = MapPoint::of(selfOnMap()->getPosition());
  SceneMessageSender::sendWalk(selfOnMap()->getObjId(), {place});
  SceneMessageSender::sendWalkStep(place, PlayerMoveStepRequest::STOPPED);
}
}  // namespace

WalkTester::WalkTester() {
  bus().addEventListener(copy_left, &WalkTester::clearPath, this);
  bus().addEventListener(trigger_walkToPoint, &WalkTester::toPoint, this);
  bus().addEventListener(trigger_walkToNpc, &WalkTester::toNpc, this);
  bus().addEventListener(trigger_walkToMonster, &WalkTester::toMonster, this);
  bus().addEventListener(trigger_walkToCollect, &WalkTester::toCollect, this);
  bus().addEventListener(trigger_stopMoving, &WalkTester::stopMoving, this);
}

bool WalkTester::canWalk() const { return selfOnMap() && selfOnMap()->isCanMove(); }

std::vector<Point> WalkTester::getAStarPath(Point start, Point end, float stopDistance) const {
  if (stopDistance > 0 && distance(start, end) <= stopDistance) return {start};
  std::vector<Point> path = globalManager.astar->findPath(start, end);
  sceneInfo().sceneMapList.cutPathEnd(path, stopDistance);
  return path;
}

void WalkTester::doWalk(MapPlace target, float stopDistance, std::function<void()> arrived, bool force) {
  auto player = selfOnMap();
  if (!player || player->stateInfo.isJumping || !(force || player->isCanMove())) return;
  player->setCollectId(-1);
  if (target.mapId != globalData.currentMapId) {
    if (!FlyTester::canJumpMap()) return;
    FlyTester::doJumpMap(target.mapId);  // also clears `errand`, which is therefore set afterwards
    selfInfo().errand = {target.mapId, [=, this] { doWalk(target, stopDistance, arrived); }};
    return;
  }
  Point place = player->getPosition();
  auto path = distance(place, target.point) < NEAR ? std::vector{place} : getAStarPath(place, target.point, stopDistance);
  if (path.empty()) return;
  float far = distance(place, path.back());
  if (far < NEAR) {
    halt();
    return player->setPath({place}, std::move(arrived));
  }
  if (distance(path.back(), player->pathTarget) < NEAR) return;      // the player is already walking there
  if (far > RIDE) sceneInfo().scenePlayerList.doRider(true, false);  // no message on failure, because the player did not ask for the mount
  take(std::move(path), std::move(arrived));
}

void WalkTester::take(std::vector<Point> path, std::function<void()> arrived) {
  if (waitsAtGate()) return;
  std::vector<MapPoint> corners;
  for (Point corner : path) corners.push_back(MapPoint::of(corner));
  SceneMessageSender::sendWalk(selfOnMap()->getObjId(), std::move(corners));
  selfInfo().errand = {};
  selfOnMap()->setPath(std::move(path), std::move(arrived));
}

void WalkTester::goOn() {
  auto errand = std::exchange(selfInfo().errand, {});
  if (errand.goOn && (errand.mapId == 0 || errand.mapId == globalData.currentMapId)) errand.goOn();
}

// Does not report the stop, because the server has already removed the player from this map.
void WalkTester::clearPath() {
  selfInfo().errand = {};
  if (!selfOnMap()) return;
  selfOnMap()->walkStop();
  bus().dispatch(trigger_hangUp, false);
}

void WalkTester::stopMoving() {
  auto player = selfOnMap();
  if (!player) return;
  player->walkStop();
  player->setCollectId(-1);
  reportStop();
}

void WalkTester::halt() {
  if (!selfOnMap() || !selfOnMap()->isWalking) return;
  selfOnMap()->walkStop();
  reportStop();
}

void WalkTester::begin() {
  bus().dispatch(scene_stopAfk);
  doubleClickCancel_ = false;
  tookGate_ = 0;
}

void WalkTester::walkToPoint(MapPlace place) {
  begin();
  doWalk(place);
}

void WalkTester::walkToPoint(Point place) { walkToPoint(here(place)); }

void WalkTester::walkToNpc(int npcId) {
  auto* npc = allTemplates::npcTemplateList->getTemplate(npcId);
  if (!npc) return;
  begin();
  doWalk({npc->mapId, {static_cast<float>(npc->sceneX), static_cast<float>(npc->sceneY)}}, TALK, [npcId] { layers().showNpcPanel(npcId); });
}

void WalkTester::walkToGate(int gateId) {
  auto* gate = allTemplates::gateTemplateList->getTemplate(gateId);
  if (!gate) return;
  begin();
  doWalk({gate->mapId, gate->pos()}, 0, [this, gateId] {
    if (tookGate_ != gateId) takeGate(gateId);
  });
}

void WalkTester::takeGate(int gateId) {
  tookGate_ = gateId;
  selfInfo().errand = {};
  globalManager.sceneModule->gotoMap(gateId);
}

void WalkTester::walkToCollect(const Ref<SceneCollectInfo>& object) {
  if (!selfOnMap() || selfOnMap()->getCollectId() == object->getObjId()) return;  // the player is already gathering this object
  if (!object->canCollect(*selfOnMap(), true)) return;
  begin();
  doWalk(here(object->getPosition()), GATHER, [this, aim = WeakRef(object), &row = object->getTemplate()] {
    if (aim) selfOnMap()->setCollectId(static_cast<int>(aim->getObjId()));
    else if (row.canAFK) walkToCollectTemplate(row.templateId);  // another player was faster
  });
}

// Walks to the nearest known object of this kind. If there is none, walks to another place where such objects appear, and waits for one.
void WalkTester::walkToCollectTemplate(int templateId) {
  auto* row = allTemplates::collectTemplateList->getTemplate(templateId);
  if (!row || !selfOnMap() || gathers(templateId)) return;
  Point start = selfOnMap()->getPosition(), place = row->randomPoint;
  if (auto object = sceneInfo().sceneCollectList.getNearlyCollectByTemplateId(templateId, start)) return walkToCollect(object);
  if (row->mapId == globalData.currentMapId) {
    auto places = row->places;
    std::erase_if(places, [start](Point each) { return distance(each, start) < NEXT_PLACE; });
    if (!places.empty()) place = places[static_cast<size_t>(chance::whole(0, static_cast<int64_t>(places.size()) - 1))];
  }
  doWalk({row->mapId, place}, 0, [this, templateId] { walkToNearestCollect(templateId); });
}

void WalkTester::walkToNearestCollect(int templateId) {
  if (!selfOnMap()) return;
  if (auto object = sceneInfo().sceneCollectList.getNearlyCollectByTemplateId(templateId, selfOnMap()->getPosition()))
    return walkToCollect(object);
  selfOnMap()->awaitedCollect = templateId;
}

void WalkTester::walkToMonsterTemplate(int monsterId) {
  auto* row = allTemplates::monsterTemplateList->getTemplate(monsterId);
  if (!row) return;
  begin();
  doWalk({row->sceneId, row->rndPoints}, 0, [row] { hunt(*row); });
}

void WalkTester::hunt(const MonsterTemplateInfo& row) {
  sceneInfo().setCurrentSelectObjInfo({});  // otherwise auto-fight would return to the previous target
  bus().dispatch(trigger_hangUp, true);
  sceneInfo().afkInfo.hunt = {row.monsterId, row.rndPoints};
}

void WalkTester::walkToNextPointAFK(std::function<void()> arrived) {
  auto* next = sceneInfo().afkInfo.getNextPathPoint();
  if (!next) return;
  doWalk(here(*next), AFK_POINT, [arrived = std::move(arrived)] {
    arrived();
    sceneInfo().afkInfo.setIndexAdd();
  });
}

bool WalkTester::tapGround(Point place) {
  if (!selfOnMap()) return false;
  bool setOut = selfOnMap()->isWalking && !selfOnMap()->stateInfo.doingAttack();  // a walk that only follows an enemy does not count
  if (setOut && doubleClickCancel_ && clickCount_++ == 0) return notice().tip(texts("MapController.text1")), false;
  walkToPoint(globalManager.astar->nearSide(place, selfOnMap()->getPosition()));
  return true;
}

void WalkTester::doDrop(SceneDropInfo& drop) {
  if (!models::goodsInfoList->hasRoomFor(drop.templateId)) return;
  drop.localPickEnable = false;
  pickups_.sendGetDrop(static_cast<int>(drop.getObjId()));
}

void WalkTester::clickDrop(SceneDropInfo& drop) {
  drop.localPickEnable = true;  // an earlier request may have been refused
  if (selfOnMap() && ShowRules::canPickup(drop, true)) doDrop(drop);
}
