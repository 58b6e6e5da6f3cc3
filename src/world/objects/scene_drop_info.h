#pragma once
#include <span>

#include "world/objects/scene_obj_info.h"

struct GoodsTemplateInfo;

// An item on the ground.
class SceneDropInfo : public SceneObjInfo {
 public:
  enum { FOR_ALL = 2, RESERVED = 1 };
  int type = 0;       // FOR_ALL: anyone may take it, whatever its state
  int stateType = 0;  // RESERVED: only its owner may take it
  int templateId = 0;
  int64_t ownerId = 0;
  bool localPickEnable = true;  // false once the client has asked the server for it

  SceneDropInfo() : SceneObjInfo(SceneObjType::none) {}
  const GoodsTemplateInfo* getTemplate() const;               // nullptr if the item is newer than the client's table
  bool canPick(std::span<const int64_t> members = {}) const;  // whether any of `members`, or by default the local player, may take it
};
