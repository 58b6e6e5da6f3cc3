/*
 * Declares the festival's events and the buyer records that two of them carry. Opening the panel,
 * choosing a tab and the buyer data go through bus(); the icon and doubleElevenViewSix_infoUpdate
 * are raised on an object.
 */
#pragma once
// Events of the shopping festival.
#include <array>
#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "core/event.h"

struct BuyerName {
  int64_t userId = 0;
  std::string name;
  int serverId = 0;
};
struct BuyerCounts {
  std::array<int, 3> countList{};
  std::array<bool, 3> isBuyList{};
};

namespace GlobalEventType {
inline constexpr BusEvent<> scene_show_doubleEleven{138001};
inline constexpr EventType<> scene_show_doubleElevenIcon{138002};
inline constexpr BusEvent<int> doubleElevenJump{138003};                                                  // tab to select, counted from 1
// Listeners receive the map as const, where operator[] does not compile; use find(), which also
// copes with an absent slot.
inline constexpr BusEvent<std::map<int, std::vector<BuyerName>>> doubleElevenViewOne_infoUpdate{138004};  // buyers by slot number
inline constexpr BusEvent<BuyerCounts> doubleElevenViewTwo_infoUpdate{138005};
inline constexpr EventType<> doubleElevenViewSix_infoUpdate{138006};
inline constexpr BusEvent<> playerInfo_doubleFourInforUpdate{138007};
}  // namespace GlobalEventType
