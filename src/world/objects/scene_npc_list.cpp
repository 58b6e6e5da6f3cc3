#include "world/objects/scene_npc_list.h"

#include "core/events/task.h"
#include "core/ticks.h"
#include "data/static/all_templates.h"
#include "world/objects/scene_info.h"

constexpr int PAUSE = 2;                                    // frames between two that appear

SceneNpcList::SceneNpcList(SceneMapList& maps) {
  ticks().addTick(&SceneNpcList::tick, this);
  maps.addEventListener(GlobalEventType::sceneInfo_mapData, &SceneNpcList::mapDataComplete, this);
  bus().addEventListener(GlobalEventType::playerInfo_taskSubmit, &SceneNpcList::fleshNpcState, this);
  bus().addEventListener(GlobalEventType::playerInfo_canSubmit, &SceneNpcList::updateANpcState, this);
  bus().addEventListener(GlobalEventType::playerInfo_taskAccept, &SceneNpcList::updateANpcState, this);
}

void SceneNpcList::mapDataComplete(int path) {
  if (path != globalData.currentMapPath) return;
  if (std::exchange(mapId_, globalData.currentMapId) != globalData.currentMapId)
    for (auto* row : allTemplates.npcTemplateList->getNpcByScene(mapId_)) keepWaiting(make<SceneNpcInfo>(*row));
  fleshNpcState();                                          // the player may be another one
}

void SceneNpcList::tick() {
  if (!globalData.sceneInfo->scenePlayerList.selfPlayer) return;
  if (auto next = showNext(PAUSE, [](auto&) { return true; })) show(next);
}

Ref<SceneNpcInfo> SceneNpcList::getNearlyNpc(Point place) const {
  return nearest(place, [](auto&) { return true; });
}

void SceneNpcList::fleshNpcState() {
  for (auto& [id, npc] : records()) npc->setTaskState(globalData.sceneInfo->rules.taskState(*npc));
}

void SceneNpcList::updateANpcState(int npcId) {
  if (auto npc = find(npcId)) npc->setTaskState(globalData.sceneInfo->rules.taskState(*npc));
}

void SceneNpcList::clear() {
  if (globalData.preMapId == globalData.currentMapId) return;
  mapId_ = 0;
  disposeAll();
}
