#include "world/objects/scene_obj_info.h"

#include <utility>

#include "core/events/scene.h"

void SceneObjInfo::setScenePos(Point place, bool notify) {
  if (std::exchange(position_, place) != place && notify) dispatch(GlobalEventType::sceneinfo_move);
}

void SceneObjInfo::updateDir(int direction) {
  if (std::exchange(dir_, direction) != direction) dispatch(GlobalEventType::sceneinfo_direct);
}

void SceneObjInfo::setIsSelect(bool selected) {
  if (std::exchange(isSelect_, selected) != selected) dispatch(GlobalEventType::sceneinfo_target);
}

void SceneObjInfo::dispose() {
  dispatch(GlobalEventType::sceneinfo_dispose);
  EventDispatcher::dispose();
}
