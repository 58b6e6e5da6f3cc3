#pragma once
// Visibility (area of interest): which nearby entities each client is told about.
#include "protocol/items.h"
#include "protocol/world.h"
#include "sandbox/topic.h"

namespace sandbox {

struct Appearance : MapUserAdd::Player {};

void wear(LookRecord& look, int slot, int styleId);  // in the place of what is in that slot; 0 empties it

class Sight : public Topic {
 public:
  explicit Sight(World& theWorld);
  void arrive(Player& player);  // sees everything around, and is seen
  void depart(Player& player);
  void moved(Player& player, MapPoint from);          // shows what has come into reach
  void moved(const Monster& monster, MapPoint from);  // shows it to those into whose reach it has come
  void changed(const Player& player);                 // another look, name or speed

  LookRecord look(const Hero& hero) const;
  FigureRecord figure(const Hero& hero) const;
  LinkRecord link(const Hero& hero) const;
  MapUserAdd::Player describe(const Player& player) const;
  MapMonsterInfoUpdate::Monster describe(const Monster& monster) const;
  TargetDropitemAdd::Drop describe(const Drop& drop) const;
  MapCollectUpdate::Point describe(const Spot& spot) const;

 private:
  void dress(const Hero& hero, FigureRecord& figure) override;
  void showThings(Player& player, const MapPoint* before);
};

}  // namespace sandbox
