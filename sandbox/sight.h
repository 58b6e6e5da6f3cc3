#pragma once
// Who sees whom: what clients are told about the figures around them.
#include "protocol/items.h"
#include "protocol/world.h"
#include "sandbox/figures.h"

namespace sandbox {

class World;

class Sight {
 public:
  explicit Sight(World& world);
  void arrive(Player& player);  // sees everything around, and is seen
  void depart(Player& player);
  void moved(Player& player, MapPoint from);  // shows what has come into reach
  void changed(const Player& player);         // another look, name or speed

  LookRecord look(const Hero& hero) const;
  FigureRecord figure(const Player& player) const;
  MapUserAdd::Player describe(const Player& player) const;
  MapMonsterInfoUpdate::Monster describe(const Monster& monster) const;
  TargetDropitemAdd::Drop describe(const Drop& drop) const;
  MapCollectUpdate::Point describe(const Spot& spot) const;

 private:
  void showThings(Player& player, const MapPoint* before);
  World& world_;
};

}  // namespace sandbox
