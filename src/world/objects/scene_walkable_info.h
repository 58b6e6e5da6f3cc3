#pragma once
#include <functional>
#include <optional>
#include <vector>

#include "core/global_data.h"
#include "protocol/values.h"
#include "world/actions/role_walk_behavior.h"
#include "world/objects/scene_obj_info.h"

// Converts a speed from the server to pixels per frame.
inline float pixelsPerFrame(int speed) { return static_cast<float>(speed) / GlobalData::speedOffset; }

class SceneWalkableInfo : public SceneObjInfo {
 public:
  float speed = 0;  // pixels per frame
  bool isWalking = false;
  Point pathTarget{-1, -1};  // where it is walking to; (-1, -1) while it stands
  double currentAngle = 0;   // direction of the current part of the path, in radians, y downward

  explicit SceneWalkableInfo(SceneObjType::Type type) : SceneObjInfo(type), walkBehavior_(*this) {}

  // Walks along the points; the first one is usually the current position. Calls `onComplete` at the end, or immediately if there is
  // nowhere to go.
  virtual void setPath(std::vector<Point> path, std::function<void()> onComplete = {});
  void walkStop();  // stops without calling onComplete
  void walkPathComplete();
  void reportPosition(MapPoint position, int step);  // for the hero: tells the server, but not the same position twice in a row
  void dispose() override;

 private:
  RoleWalkBehavior walkBehavior_;
  std::function<void()> walkComplete_;
  std::optional<MapPoint> reportedPosition_;  // nullopt on a new map, because there the hero gets a new SceneWalkableInfo
};
