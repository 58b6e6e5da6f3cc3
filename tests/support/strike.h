#pragma once
#include <gtest/gtest.h>

#include "sandbox/fight/fight.h"

// Strikes until the target loses health, because a blow may miss, after which a weak hero drinks a potion. The test fails if a hundred
// blows hurt nobody.
inline void strikeUntilHurt(sandbox::Fight& fight, sandbox::Fighter& attacker, sandbox::Fighter& target, int career) {
  int hpBefore = target.hp;
  auto& skill = *sandbox::Fight::basicAttackOf(Career{career});
  for (int blow = 0; blow < 100 && target.hp >= hpBefore; ++blow) fight.strike({attacker, skill}, {&target}, target.place);
  ASSERT_LT(target.hp, hpBefore);
}
