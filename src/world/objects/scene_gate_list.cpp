#include "world/objects/scene_gate_list.h"

#include "data/static/world/gate_template.h"
#include "world/map/scene_map_list.h"

constexpr float GATE_REACH = 150;

SceneGateInfo::SceneGateInfo(const GateTemplateInfo& row) : SceneObjInfo(SceneObjType::gate), template_(row) {
  setObjId(row.templateId);
  setScenePos(row.pos());
}

SceneGateList::SceneGateList(SceneMapList& maps) {
  maps.addEventListener(GlobalEventType::sceneInfo_mapData, &SceneGateList::mapDataComplete, this);
}

void SceneGateList::mapDataComplete(int path) {
  if (path != globalData.currentMapPath || std::exchange(mapId_, globalData.currentMapId) == globalData.currentMapId) return;
  for (auto* row : allTemplates::gateTemplateList->getGateByScene(mapId_)) {
    auto gate = make<SceneGateInfo>(*row);
    keep(gate);
    show(gate);
  }
}

Ref<SceneGateInfo> SceneGateList::getNearlyGate(Point place) const {
  auto gate = nearest(place, [](auto&) { return true; });
  return gate && distance(place, gate->getPosition()) < GATE_REACH ? gate : nullptr;
}

void SceneGateList::clear() {
  if (globalData.preMapId == globalData.currentMapId) return;
  mapId_ = 0;
  disposeAll();
}
