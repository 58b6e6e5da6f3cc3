/*
 * Fills the list with the current map's gates once that map's data has arrived, and finds the gate
 * that a point lies close to. mapId_ remembers which map the gates belong to, so repeated map data
 * does not add them twice.
 */
#include "world/objects/scene_gate_list.h"

#include "data/static/world/gate_template.h"
#include "world/map/scene_map_list.h"

constexpr float GATE_RADIUS = 150;

SceneGateInfo::SceneGateInfo(const GateTemplateInfo& row) : SceneObjInfo(SceneObjType::gate), template_(row) {
  setObjId(row.templateId);
  setScenePos(row.pos());
}

SceneGateList::SceneGateList(SceneMapList& maps) {
  maps.addEventListener(GlobalEventType::sceneInfo_mapData, &SceneGateList::mapDataComplete, this);
}

void SceneGateList::mapDataComplete(int path) {
  if (path != globalData.currentMapPath || mapId_ == globalData.currentMapId) return;
  mapId_ = globalData.currentMapId;
  for (auto* row : allTemplates::gateTemplateList->getGateByScene(mapId_)) {
    auto gate = make<SceneGateInfo>(*row);
    store(gate);
    show(gate);
  }
}

Ref<SceneGateInfo> SceneGateList::getNearlyGate(Point position) const {
  auto gate = findNearest(position, [](auto&) { return true; });
  // Only the nearest gate is tested, and the limit is exclusive: a gate 149 away is returned, one
  // exactly 150 away is not.
  return gate && distance(position, gate->getPosition()) < GATE_RADIUS ? gate : nullptr;
}

void SceneGateList::clear() {
  // mapId_ is kept together with the gates, so the next mapDataComplete for this map adds nothing.
  if (globalData.preMapId == globalData.currentMapId) return;
  mapId_ = 0;
  disposeAll();
}
