#pragma once
// Whether a window may open by itself: not while the player fights by hand or has enemies nearby, and not over something that the tutorial
// points at.
#include "ui/kit/windows/container_manager.h"
#include "world/objects/scene_info.h"

inline bool isQuietMoment() {
  constexpr float DANGER_RADIUS = 300;
  auto& hero = selfOnMap();
  bool fendsForItself = !hero || hero->stateInfo.getAfk();
  auto enemy = fendsForItself ? nullptr : sceneInfo().getNearlyAttackableRoleInfo(hero->getPosition());
  bool isInDanger = enemy && distance(enemy->getPosition(), hero->getPosition()) < DANGER_RADIUS;
  return !isInDanger && layers().mayInterrupt();
}
