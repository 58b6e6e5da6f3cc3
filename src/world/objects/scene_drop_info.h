#pragma once
#include <span>

#include "world/objects/scene_obj_info.h"

struct GoodsTemplateInfo;

// An item on the ground.
class SceneDropInfo : public SceneObjInfo {
 public:
  enum { FOR_ALL = 2, RESERVED = 1 };
  int type = 0;       // FOR_ALL: whatever its state
  int stateType = 0;  // RESERVED: for its owner
  int templateId = 0;
  int64_t ownerId = 0;
  bool localPickEnable = true;  // false once we have asked for it

  SceneDropInfo() : SceneObjInfo(SceneObjType::none) {}
  const GoodsTemplateInfo* getTemplate() const;               // none: newer than our table
  bool canPick(std::span<const int64_t> members = {}) const;  // by one of these players; none: by the own player
};
