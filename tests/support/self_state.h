#pragma once
#include "core/global_data.h"
#include "data/model/hero/role_state_info.h"

// The state of the local player, for tests that have no hero on a map.
struct SelfState : RoleStateInfo {
  SelfState() { globalData.selfStateInfo = this; }
  SelfState(const SelfState&) = delete;
  ~SelfState() { globalData.selfStateInfo = nullptr; }
};
