#include "world/objects/scene_attackable_info.h"

#include <algorithm>

#include "core/events/scene.h"

void SceneAttackableInfo::setTotalHp(int value) {
  if (value == getTotalHp()) return;
  storeHp(value, std::min(getCurrentHp(), value));
  dispatch(GlobalEventType::sceneInfo_hpUpdate);
}

void SceneAttackableInfo::setCurrentHp(int value) {
  if (value == getCurrentHp()) return;
  storeHp(getTotalHp(), std::clamp(value, 0, std::max(getTotalHp(), 0)));
  dispatch(GlobalEventType::sceneInfo_hpUpdate);
}
