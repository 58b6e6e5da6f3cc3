#pragma once
#include "sandbox/bag/bag.h"
#include "sandbox/world.h"

namespace sandbox {

// Sells the goods to the player. If the bag has no room or the player cannot pay, tells the player so and returns false.
inline bool sell(World& world, Player& player, const Goods& goods, const Goods& price) {
  if (!world.bag.hasRoomFor(player.hero, goods)) {
    world.refuse(player, "背包已满");
    return false;
  }
  if (!world.pay(player, price)) return false;
  world.give(player, goods);
  return true;
}

}  // namespace sandbox
