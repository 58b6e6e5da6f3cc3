#pragma once
// Visibility (area of interest): which nearby entities each client is told about.
#include "data/model/hero/character_info.h"
#include "protocol/items.h"
#include "protocol/world.h"
#include "sandbox/feature.h"

namespace sandbox {

struct Appearance : MapUserAdd::Player {};

void wear(LookRecord& look, CharacterInfo::Style slot, int styleId);  // replaces what is in the slot; styleId 0 empties it

class Sight : public Feature {
 public:
  explicit Sight(World& theWorld);
  void enterView(Player& player);  // puts the player on the map; shows the surroundings to the player, and the player to others nearby
  void leaveView(Player& player);
  void refreshView(Player& player, MapPoint previousPlace);  // updates what the player sees, and who sees the player
  // Shows the monster to players who could not see it before; without a previous place, to everybody in view.
  void refreshView(const Monster& monster, std::optional<MapPoint> previousPlace = {});
  void sendAppearance(const Player& player);  // call after a change of appearance, name or speed

  LookRecord look(const Hero& hero) const;
  FigureRecord figure(const Hero& hero) const;
  LinkRecord link(const Hero& hero) const;
  MapUserAdd::Player describe(const Player& player) const;
  MapMonsterInfoUpdate::Monster describe(const Monster& monster) const;
  MapMonsterInfoUpdate::Monster describe(const Monster& monster, const Player& viewer) const;
  TargetDropitemAdd::Drop describe(const Drop& drop) const;
  MapCollectUpdate::Point describe(const Spot& spot) const;

 private:
  void fillFigure(const Hero& hero, FigureRecord& figure) override;
  void sendThings(Player& player, const MapPoint* previousPlace = nullptr);
};

}  // namespace sandbox
