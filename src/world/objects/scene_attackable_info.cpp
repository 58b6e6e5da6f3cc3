/*
 * Keeps the hit points within their limits and announces changes. Both setters skip an unchanged
 * value and store through storeHp before they dispatch, so listeners read the new values.
 */
#include "world/objects/scene_attackable_info.h"

#include <algorithm>

#include "core/events/player.h"
#include "core/events/scene.h"

SceneAttackableInfo::SceneAttackableInfo(SceneObjType::Type type) : SceneWalkableInfo(type) {
  stateInfo.addEventListener(GlobalEventType::playerInfo_serverState, &SceneAttackableInfo::stateUpdate, this);
}

void SceneAttackableInfo::stateUpdate() {
  if (stateInfo.getIsDead()) setIsSelect(false);
}

void SceneAttackableInfo::setTotalHp(int value) {
  if (value == getTotalHp()) return;
  // Lowering the total from 100 to 60 also cuts a current value of 80 to 60.
  storeHp(value, std::min(getCurrentHp(), value));
  dispatch(GlobalEventType::sceneInfo_hpUpdate);
}

void SceneAttackableInfo::setCurrentHp(int value) {
  if (value == getCurrentHp()) return;
  // The inner max keeps the upper limit from falling below 0, which std::clamp does not allow.
  storeHp(getTotalHp(), std::clamp(value, 0, std::max(getTotalHp(), 0)));
  dispatch(GlobalEventType::sceneInfo_hpUpdate);
}
