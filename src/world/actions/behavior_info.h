#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "core/global_data.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/world/behavior_type.h"
#include "data/static/world/scene_obj_type.h"
#include "engine/base/geometry.h"

// A combat animation to be played by a figure: an attack or a hit reaction.
struct BehaviorInfo {
  struct Hit {
    int64_t dHp = 0;
    int result = BehaviorType::hit;
  };  // dHp: the change of the hit points
  BehaviorType::Behavior type = BehaviorType::attack;
  int64_t attackId = 0;  // pets and child companions have their owner's id
  int attackType = SceneObjType::none;
  std::string attackName;
  int skillTemplateId = 0, skillLevel = 0;
  std::optional<Point> skillPlace;  // the place that was aimed at, in scene pixels

  // The fighter that was hit:
  int64_t behitId = 0;
  int behitType = SceneObjType::none;
  std::string behitName;
  std::vector<Hit> hits;
  int currentHp = 0;  // after the last hit
  int hitBack = 0;    // a RoleJumpBehavior::Kind: how the figure is thrown to hitBackPos; 0 = not thrown
  Point hitBackPos;

  bool attackIsSelf() const { return isSelf(attackType, attackId); }
  bool behitIsSelf() const { return isSelf(behitType, behitId); }

 private:
  static bool isSelf(int kind, int64_t id) {
    bool person = kind == SceneObjType::player || kind == SceneObjType::pet || kind == SceneObjType::child;
    return person && id == selfInfo().userId;
  }
};
