#pragma once
// Moves players within a map and to other maps.
#include <optional>

#include "protocol/world.h"
#include "sandbox/feature.h"

namespace sandbox {

class Travel : public Feature {
 public:
  explicit Travel(World& theWorld);
  void travelTo(Player& player, int mapId, std::optional<MapPoint> place = {});   // without a place: to the map's entry
  void travelTo(Player& player, Zone& zone, std::optional<MapPoint> place = {});  // also into a dungeon
  void moveToStart(Player& player);
  // Where players arrive: beside the gate that leads back to `fromMap`, if there is one.
  MapPoint arrivalPlace(const Zone& zone, int fromMap = 0, int gateId = 0) const;
  // Returns the place, or a free one beside it if somebody stands there.
  MapPoint findRoomNear(const Player& player, MapPoint place) const;
  void relocate(Player& player, MapPoint place);  // on the same map, for example when thrown by a skill
  void setPlace(Player& player, MapPoint place);  // which the player has reached by walking

 private:
  bool checkEntry(Player& player, int mapId);  // if the player may not travel to the map, tells why and returns false
  void enterMap(Player& player, int gateId);
  void walk(Player& player, const PlayerMoveRequest& request);
  void walkStep(Player& player, const PlayerMoveStepRequest& report);
  // Uses up the walk allowance. Returns false if the player cannot have reached the place by now.
  bool acceptReport(Player& player, MapPoint place);
  void sendMap(Player& player);
};

}  // namespace sandbox
