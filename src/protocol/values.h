#pragma once
// Types that many messages share, and the conventions for the headers of this folder:
// - The struct for a message's data has the message's name: the client reads MessageType::MAP_ENTER into a MapEnter and sends a
//   MapEnterRequest. If a model already has the name, "Record" is added, as in VipInfoRecord.
// - Small numbers are ints, whatever their width on the wire.
// - Each header also has the functions that send its requests: request...() asks the server for something, answer...() replies to another
//   player. They send what they are given: callers check first whether the player may make the request.
#include <cmath>
#include <cstdint>
#include <vector>

#include "engine/base/bytes.h"
#include "engine/base/geometry.h"

// A place on the map in pixels, counted from the top left.
struct MapPoint {
  int x = 0, y = 0;
  void fields(auto& io) { io.int16(x).int16(y); }
  operator Point() const { return {clampedToInt16(static_cast<float>(x)), clampedToInt16(static_cast<float>(y))}; }
  static MapPoint of(Point position) {
    return {static_cast<int>(clampedToInt16(position.x)), static_cast<int>(clampedToInt16(position.y))};
  }
  // Some messages have 32-bit coordinates, but all places on a map fit into 16 bits.
  static float clampedToInt16(float pixels) { return std::fmin(std::fmax(pixels, float{INT16_MIN}), float{INT16_MAX}); }
  friend bool operator==(MapPoint, MapPoint) = default;
};

// State bits that the server sends for every fighter. No rule of the client uses `common` and `ready`.
struct RoleState {
  enum Bit : uint32_t { common = 1, fighting = 2, dead = 4, ready = 8, soul = 16 };
};

// How each entry of a list of plain numbers is read and written, as in io.template list<uint8_t>(titleIds, EACH_INT).
inline constexpr auto EACH_SHORT = [](auto& io, int& value) { io.int16(value); };
inline constexpr auto EACH_INT = [](auto& io, int& value) { io.int32(value); };
inline constexpr auto EACH_NUMBER = [](auto& io, int64_t& value) { io.number(value); };

// The path of a monster. Without points, the monster walks to the place that the message also contains. `isInstant`, which is sent as a
// negative count, puts the monster at that place without a walk.
struct MonsterPath {
  std::vector<MapPoint> points;
  bool isInstant = false;
  void fields(auto& io) {
    int count = isInstant ? -1 : static_cast<int>(points.size());
    io.int16(count);
    if constexpr (Reads<std::remove_cvref_t<decltype(io)>>) isInstant = count < 0;
    io.entries(points, count, [](auto& each, MapPoint& point) { point.fields(each); });
  }
};
