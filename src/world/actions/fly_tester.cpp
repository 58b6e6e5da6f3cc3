#include "world/actions/fly_tester.h"

#include <algorithm>
#include <utility>

#include "core/events/scene.h"
#include "core/global_manager.h"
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
constexpr float WALKS = 600;        // distance in pixels up to which the player walks instead of teleporting
constexpr float FARTHEST = 100000;  // limit for coordinates, because links may contain any number

bool inCopy() { return globalData.currentCopyId > 0; }
int whole(float value) { return static_cast<int>(std::clamp(value, -FARTHEST, FARTHEST)); }
}  // namespace

FlyTester::FlyTester(WalkTester& walkTester) : walkTester_(walkTester) {
  bus().addEventListener(trigger_flyToPoint, &FlyTester::toPoint, this);
  bus().addEventListener(trigger_flyToNpc, &FlyTester::flyToNpc, this);
  bus().addEventListener(trigger_jumpToMap, &FlyTester::jumpToMap, this);
  bus().addEventListener(trigger_backCity, &FlyTester::backCity, this);
}

void FlyTester::doFly(MapPlace place, std::function<void()> arrived) {
  if (!selfOnMap()) return;
  bool near = place.mapId == globalData.currentMapId && distance(selfOnMap()->getPosition(), place.point) < WALKS;
  if (!near && inCopy()) return notice().tip(texts("scene.flyTips1"));
  bus().dispatch(scene_stopAfk);
  if (near) return walkTester_.doWalk(place, 0, std::move(arrived));
  walkTester_.stopMoving();
  selfInfo().errand = {place.mapId, std::move(arrived)};
  SceneMessageSender::sendFly(place.mapId, whole(place.point.x), whole(place.point.y));
}

void FlyTester::flyToNpc(int npcId) {
  if (auto* npc = allTemplates::npcTemplateList->getTemplate(npcId))
    doFly({npc->mapId, npc->rndPoints}, [npcId] { layers().showNpcPanel(npcId); });
}

void FlyTester::flyToGate(int gateId) {
  if (auto* gate = allTemplates::gateTemplateList->getTemplate(gateId)) doFly({gate->mapId, gate->pos()});
}

void FlyTester::flyToMonster(int monsterId) {
  if (auto* monster = allTemplates::monsterTemplateList->getTemplate(monsterId))
    doFly({monster->sceneId, monster->rndPoints}, [monster] { WalkTester::hunt(*monster); });
}

void FlyTester::flyToCollect(int templateId) {
  if (auto* thing = allTemplates::collectTemplateList->getTemplate(templateId))
    doFly({thing->mapId, thing->randomPoint}, [this, templateId] { walkTester_.walkToNearestCollect(templateId); });
}

bool FlyTester::canJumpMap() {
  if (inCopy()) notice().tip(texts("scene.flyTips2"));
  return selfOnMap() && !inCopy();
}

void FlyTester::doJumpMap(int mapId) {
  if (!selfOnMap()) return;
  selfInfo().errand = {};
  bus().dispatch(scene_stopAfk);
  bus().dispatch(trigger_stopMoving);  // otherwise the walk could end before the server answers, and open a dialogue, for example
  SceneMessageSender::sendJumpMap(mapId);
}

void FlyTester::jumpToMap(int mapId) {
  if (mapId != globalData.currentMapId) doJumpMap(mapId);
}

void FlyTester::backCity() {
  if (canJumpMap()) doJumpMap(MapTemplateList::CITY_MAPID);
}
