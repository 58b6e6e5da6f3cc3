#pragma once
#include <iterator>

namespace sandbox {

// For a loop that may remove entries of its map, even the current one, as an attack does when it ends a dungeon:
//
//   for (auto& [id, monster] : stillIn(zone.monsters)) stepMonster(zone, monster);
template <class Map>
struct StillIn {
  struct Iterator {
    Map& map;
    typename Map::iterator at;
    typename Map::key_type key = {};
    auto& operator*() {
      key = at->first;
      return *at;
    }
    void operator++() { at = map.upper_bound(key); }
    bool operator!=(std::default_sentinel_t) const { return at != map.end(); }
  };
  Map& map;
  Iterator begin() const { return {map, map.begin()}; }
  std::default_sentinel_t end() const { return {}; }
};
template <class Map>
StillIn<Map> stillIn(Map& map) {
  return {map};
}

}  // namespace sandbox
