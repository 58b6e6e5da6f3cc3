/*
 * Stores an object's position and selection, and dispatches an event only if the value has really
 * changed.
 */
#include "world/objects/scene_obj_info.h"

#include "core/events/scene.h"

void SceneObjInfo::setScenePos(Point position, bool notify) {
  if (position_ == position) return;
  position_ = position;
  if (notify) dispatch(GlobalEventType::sceneinfo_move);
}

void SceneObjInfo::setIsSelect(bool selected) {
  if (isSelected_ == selected) return;
  isSelected_ = selected;
  dispatch(GlobalEventType::sceneinfo_target);
}

// Deselects first, so that sceneinfo_target goes out before the dispatcher itself is disposed of.
void SceneObjInfo::dispose() {
  setIsSelect(false);
  EventDispatcher::dispose();
}
