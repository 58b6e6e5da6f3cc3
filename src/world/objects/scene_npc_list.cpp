/*
 * Creates the current map's NPCs when its data arrives, shows them in turn, and keeps their quest
 * marks in step with the player's tasks. The marks are worked out afresh when the task list or the
 * player's level changes, when the hour event arrives, and when the map data completes. mapId_
 * tells which map the records belong to and so whether new ones are needed.
 */
#include "world/objects/scene_npc_list.h"

#include "core/events/global.h"
#include "core/events/player.h"
#include "core/events/tasks.h"
#include "core/ticks.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/tasks/task_item_list.h"
#include "data/static/tasks/task_template.h"
#include "data/static/world/npc_template.h"
#include "world/objects/scene_info.h"

namespace {
constexpr int FRAMES_PER_NPC = 2;

// The first match wins: an NPC with one task to submit and another to accept gets submit, and
// notDone appears only if neither applies.
SceneNpcInfo::TaskState taskState(int npcId) {
  auto& tasks = *models::taskItemList;
  auto open = tasks.getTaskNotSubmitByNpcId(npcId);
  if (!open.canSubmit.empty()) return SceneNpcInfo::submit;
  if (!tasks.getCanAcceptByNpcId(npcId).empty()) return SceneNpcInfo::accept;
  return open.cantSubmit.empty() ? SceneNpcInfo::none : SceneNpcInfo::notDone;
}
}  // namespace

SceneNpcList::SceneNpcList(SceneMapList& maps) {
  ticks().callEvery(FRAMES_PER_NPC, &SceneNpcList::showNextNpc, this);
  maps.addEventListener(GlobalEventType::sceneInfo_mapData, &SceneNpcList::mapDataComplete, this);
  models::taskItemList->addEventListener(GlobalEventType::playerInfo_taskList, &SceneNpcList::fleshNpcState, this);
  selfInfo().addEventListener(GlobalEventType::playerInfo_level, &SceneNpcList::fleshNpcState, this);
  // Some tasks open or end at a certain time, and others can be repeated on a new day.
  bus().addEventListener(GlobalEventType::global_systemHour, &SceneNpcList::fleshNpcState, this);
}

void SceneNpcList::mapDataComplete(int path) {
  if (path != globalData.currentMapPath) return;
  if (mapId_ != globalData.currentMapId) {
    mapId_ = globalData.currentMapId;
    for (auto* row : allTemplates::npcTemplateList->getNpcByScene(mapId_)) storeWaiting(make<SceneNpcInfo>(*row));
  }
  fleshNpcState();  // the player may have come back with another hero, who has other tasks
}

void SceneNpcList::showNextNpc() {
  // NPCs stay in the waiting state until the local player is on the map.
  if (selfOnMap()) showNext();
}

Ref<SceneNpcInfo> SceneNpcList::getNearlyNpc(Point position) const {
  return findNearest(position, [](auto&) { return true; });
}

void SceneNpcList::fleshNpcState() {
  // The record ids are NPC template ids, set by the SceneNpcInfo constructor, and the task list is
  // searched by them.
  for (auto& [id, npc] : records()) npc->setTaskState(taskState(static_cast<int>(id)));
}

void SceneNpcList::clear() {
  // mapId_ stays set along with the records, so mapDataComplete does not create a second set for
  // the same map.
  if (globalData.preMapId == globalData.currentMapId) return;
  mapId_ = 0;
  disposeAll();
}
