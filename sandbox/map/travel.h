#pragma once
// Moves players within a map and to other maps.
#include <optional>

#include "protocol/world.h"
#include "sandbox/topic.h"

namespace sandbox {

class Travel : public Topic {
 public:
  explicit Travel(World& theWorld);
  void go(Player& player, int mapId, std::optional<MapPoint> place = {});     // without a place: to the map's entry
  void go(Player& player, Field& field, std::optional<MapPoint> place = {});  // also into a dungeon
  void toStart(Player& player);
  // Where players arrive: beside the gate that leads back to `fromMap`, if there is one.
  MapPoint entry(const Field& field, int fromMap = 0, int gateId = 0) const;
  void move(Player& player, MapPoint place);  // puts the player elsewhere on the same map, for example when thrown by a skill
  void put(Player& player, MapPoint place);   // sets the place that the player has reached by walking

 private:
  bool admits(Player& player, int mapId);  // whether the player may travel to the map; if not, tells the player why
  MapPoint besideOthers(const Player& player, MapPoint place) const;
  void enterMap(Player& player, int gateId);
  void walk(Player& player, const std::vector<MapPoint>& path);
  void stepped(Player& player, MapPoint place, int step);
  bool reach(Player& player, MapPoint place);  // whether the player can have reached the place by now
  void show(Player& player);                   // sends the player's current map
};

}  // namespace sandbox
