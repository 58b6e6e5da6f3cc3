/*
 * Fills an NPC's record from its template row and reports changes of its quest mark.
 */
#include "world/objects/scene_npc_info.h"

#include "core/events/scene.h"
#include "core/split.h"

SceneNpcInfo::SceneNpcInfo(const NpcTemplateInfo& row) : SceneObjInfo(SceneObjType::npc), template_(row) {
  setObjId(row.templateId);
  setScenePos({static_cast<float>(row.sceneX), static_cast<float>(row.sceneY)});
  characterInfo->picture = row.figure().picPath;
}

int SceneNpcInfo::getTitleId() const { return static_cast<int>(toNumber(template_.titleId).value_or(-1)); }

void SceneNpcInfo::setTaskState(TaskState state) {
  // A refresh sets the state of all listed NPCs again, so unchanged ones must not send an event.
  if (taskState_ == state) return;
  taskState_ = state;
  dispatch(GlobalEventType::sceneInfo_npcState);
}
