#pragma once
// Ends auto-fight and every walk, including walks to other maps. Called while the player waits for a team or for opponents: otherwise a
// dialogue on the way could close the window, and the team would be lost.
#include "core/event.h"
#include "core/events/scene.h"
#include "core/events/trigger.h"
#include "data/model/hero/self_player_info.h"

inline void standStill() {
  for (auto stop : {GlobalEventType::scene_stopAfk, GlobalEventType::scene_stopJump, GlobalEventType::trigger_stopMoving})
    bus().dispatch(stop);
  selfInfo().errand = {};
}
