#pragma once
// Whether a window may open by itself: not while the player uses another window, touches the screen or fights by hand, not while enemies
// are near, and not over something that the tutorial points at.
#include "engine/app/touches.h"
#include "ui/kit/windows/container_manager.h"
#include "world/objects/scene_info.h"

inline bool isQuietMoment() {
  constexpr float DANGER_RADIUS = 300;
  if (layers().hasWindow() || touches().isScreenTouched() || !layers().mayInterrupt()) return false;
  auto& hero = selfOnMap();
  bool fendsForItself = !hero || hero->stateInfo.getAfk();
  auto enemy = fendsForItself ? nullptr : sceneInfo().getNearlyAttackableRoleInfo(hero->getPosition());
  return !enemy || distance(enemy->getPosition(), hero->getPosition()) >= DANGER_RADIUS;
}
