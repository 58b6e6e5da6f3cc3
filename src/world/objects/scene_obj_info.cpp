#include "world/objects/scene_obj_info.h"

#include <utility>

#include "core/events/scene.h"

void SceneObjInfo::setScenePos(Point place, bool notify) {
  if (std::exchange(position_, place) != place && notify) dispatch(GlobalEventType::sceneinfo_move);
}

void SceneObjInfo::setIsSelect(bool selected) {
  if (std::exchange(isSelect_, selected) != selected) dispatch(GlobalEventType::sceneinfo_target);
}

void SceneObjInfo::dispose() {
  setIsSelect(false);
  EventDispatcher::dispose();
}
