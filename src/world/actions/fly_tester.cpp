/*
 * Brings the local player to a place by teleport, or on foot if it is near. The functions for
 * NPCs, gates, monsters and objects look up the place and pass it to doFly() with the action for
 * the arrival. That action is stored as the errand in selfInfo() before the request is sent, and
 * WalkTester::continueErrand() runs it later.
 */
#include "world/actions/fly_tester.h"

#include <algorithm>
#include <utility>

#include "core/events/scene.h"
#include "core/notice.h"
#include "core/texts.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/world/collect_template.h"
#include "data/static/world/gate_template.h"
#include "data/static/world/map_template.h"
#include "data/static/world/monster_template.h"
#include "data/static/world/npc_template.h"
#include "protocol/world.h"
#include "ui/kit/windows/container_manager.h"
#include "world/actions/walk_tester.h"
#include "world/objects/scene_info.h"

using namespace GlobalEventType;

namespace {
constexpr float MAX_WALK_DISTANCE = 600;  // in pixels; the player teleports only farther
constexpr float MAX_COORDINATE = 100000;  // links may contain any number

// Clamping comes before the conversion, because a float beyond the range of int has no defined
// result: 1e12 becomes 100000.
int toCoordinate(float value) { return static_cast<int>(std::clamp(value, -MAX_COORDINATE, MAX_COORDINATE)); }
}  // namespace

FlyTester::FlyTester(WalkTester& walkTester) : walkTester_(walkTester) {
  bus().addEventListener(trigger_flyToPoint, &FlyTester::flyToPoint, this);
  bus().addEventListener(trigger_flyToNpc, &FlyTester::flyToNpc, this);
  bus().addEventListener(trigger_jumpToMap, &FlyTester::jumpToMap, this);
  bus().addEventListener(trigger_backCity, &FlyTester::backCity, this);
}

void FlyTester::doFly(MapPlace destination, std::function<void()> onArrival) {
  if (!selfOnMap()) return;
  bool isNear = destination.mapId == globalData.currentMapId && distance(selfOnMap()->getPosition(), destination.point) < MAX_WALK_DISTANCE;
  // In a dungeon only the teleport is refused; a walk to a near place is still allowed.
  if (!isNear && isInCopy()) return notice().showTip(texts("scene.flyTips1"));
  // Ends the fight first, so that it does not compete with the new destination.
  bus().dispatch(scene_stopAfk);
  if (isNear) return walkTester_.doWalk(destination, 0, std::move(onArrival));
  walkTester_.stopMoving();
  // Set after the stop and before the request, so that it is in place when the answer arrives.
  selfInfo().errand = {destination.mapId, std::move(onArrival)};
  SceneMessageSender::sendFly(destination.mapId, toCoordinate(destination.point.x), toCoordinate(destination.point.y));
}

void FlyTester::flyToNpc(int npcId) {
  // An unknown id is ignored, here and in the functions below.
  if (auto* npc = allTemplates::npcTemplateList->getTemplate(npcId))
    doFly({npc->mapId, npc->rndPoints}, [npcId] { layers().showNpcPanel(npcId); });
}

void FlyTester::flyToGate(int gateId) {
  if (auto* gate = allTemplates::gateTemplateList->getTemplate(gateId)) doFly({gate->mapId, gate->pos()});
}

void FlyTester::flyToMonster(int monsterId) {
  if (auto* monster = allTemplates::monsterTemplateList->getTemplate(monsterId))
    doFly({monster->sceneId, monster->rndPoints}, [monster] { WalkTester::startHunt(*monster); });
}

void FlyTester::flyToCollect(int templateId) {
  if (auto* object = allTemplates::collectTemplateList->getTemplate(templateId))
    doFly({object->mapId, object->randomPoint}, [this, templateId] { walkTester_.gatherNearestOrWait(templateId); });
}

// Without a player on the map the result is false too, but no message is shown.
bool FlyTester::canJumpMap() {
  if (isInCopy()) notice().showTip(texts("scene.flyTips2"));
  return selfOnMap() && !isInCopy();
}

void FlyTester::doJumpMap(int mapId) {
  if (!selfOnMap()) return;
  // Callers that want to go on after the teleport must set their errand after this call.
  selfInfo().errand = {};
  bus().dispatch(scene_stopAfk);
  bus().dispatch(trigger_stopMoving);  // otherwise the walk could end before the server answers, and open a dialogue, for example
  SceneMessageSender::sendJumpMap(mapId);
}

void FlyTester::jumpToMap(int mapId) {
  // A jump to the current map is ignored.
  if (mapId != globalData.currentMapId) doJumpMap(mapId);
}

void FlyTester::backCity() {
  if (canJumpMap()) doJumpMap(MapTemplateList::CITY_MAPID);
}
