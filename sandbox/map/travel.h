#pragma once
// Player movement, and changing maps.
#include <optional>

#include "protocol/world.h"
#include "sandbox/topic.h"

namespace sandbox {

class Travel : public Topic {
 public:
  explicit Travel(World& theWorld);
  void go(Player& player, int mapId, std::optional<MapPoint> place = {});     // without a place: where one arrives
  void go(Player& player, Field& field, std::optional<MapPoint> place = {});  // also to an instance
  void toStart(Player& player);
  MapPoint entry(const Field& field, int fromMap = 0, int gateId = 0) const;  // where one arrives
  void move(Player& player, MapPoint place);                                  // on the same map, against his will or at a call
  void put(Player& player, MapPoint place);                                   // the same where he goes by himself

 private:
  bool admits(Player& player, int mapId);  // with a word if not
  MapPoint besideOthers(const Player& player, MapPoint place) const;
  void enterMap(Player& player, int gateId);
  void walk(Player& player, const std::vector<MapPoint>& path);
  void stepped(Player& player, MapPoint place, int step);
  bool reach(Player& player, MapPoint place);  // may it be there by now?
  void show(Player& player);                   // the map that it stands on
};

}  // namespace sandbox
