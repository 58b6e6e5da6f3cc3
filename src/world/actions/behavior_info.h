#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "core/global_data.h"
#include "data/model/hero/self_player_info.h"
#include "engine/base/geometry.h"
#include "protocol/behavior_type.h"
#include "protocol/scene_obj_type.h"

// A combat animation to be played by a figure: an attack or a hit reaction.
struct BehaviorInfo {
  struct Hit {
    int64_t hpChange = 0;
    int result = BehaviorType::hit;
  };
  BehaviorType::Behavior type = BehaviorType::attack;
  int64_t attackId = 0;  // pets and child companions have their owner's id
  SceneObjType::Type attackType = SceneObjType::none;
  std::string attackName;
  int skillTemplateId = 0, skillLevel = 0;
  std::optional<Point> aimedPosition;  // in scene pixels

  // The fighter that was hit:
  int64_t behitId = 0;
  SceneObjType::Type behitType = SceneObjType::none;
  std::string behitName;
  std::vector<Hit> hits;
  int currentHp = 0;                        // after the last hit
  JumpType::Type hitBack = JumpType::none;  // how the figure is thrown to hitBackPos
  Point hitBackPos;

  // Own: the local player or a companion of the local player.
  bool attackIsSelf() const { return isOwn(attackType, attackId); }
  bool behitIsSelf() const { return isOwn(behitType, behitId); }

 private:
  static bool isOwn(SceneObjType::Type kind, int64_t id) {
    bool canBeOwn = kind == SceneObjType::player || kind == SceneObjType::pet || kind == SceneObjType::child;
    return canBeOwn && id == selfInfo().userId;
  }
};
