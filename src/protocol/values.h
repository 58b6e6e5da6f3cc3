#pragma once
// What many messages are made of. A record bears the name of its message: MessageType::MAP_ENTER is read into a MapEnter
// and asked for with a MapEnterRequest; where a model has that name, the record is called a VipInfoRecord. Small numbers are
// ints, whatever their width on the wire.
//
// Beside the records of a topic stand the functions that send its requests, one line each. They write what they are given;
// whether the player may ask is decided before.
#include <cmath>
#include <cstdint>
#include <vector>

#include "engine/base/bytes.h"
#include "engine/base/geometry.h"

// A place on the map in pixels, counted from the top left.
struct MapPoint {
  int x = 0, y = 0;
  void fields(auto& io) { io.int16(x).int16(y); }
  operator Point() const { return {near(static_cast<float>(x)), near(static_cast<float>(y))}; }
  static MapPoint of(Point place) { return {static_cast<int>(near(place.x)), static_cast<int>(near(place.y))}; }
  // Some messages give places 32 bits, but no map is larger than 16 bits can tell.
  static float near(float pixels) { return std::fmin(std::fmax(pixels, float{INT16_MIN}), float{INT16_MAX}); }
  friend bool operator==(MapPoint, MapPoint) = default;
};

// What the server holds of every fighter. Common and ready are read by no rule.
struct RoleState {
  enum Bit : uint32_t { common = 1, fighting = 2, dead = 4, ready = 8, soul = 16 };
};

// Lists of plain numbers: io.template list<uint8_t>(titleIds, EACH_INT)
inline constexpr auto EACH_SHORT = [](auto& io, int& value) { io.int16(value); };
inline constexpr auto EACH_INT = [](auto& io, int& value) { io.int32(value); };
inline constexpr auto EACH_NUMBER = [](auto& io, int64_t& value) { io.number(value); };

// Where a monster goes. Without points it walks to its place; a negative count puts it there at once.
struct MonsterPath {
  std::vector<MapPoint> points;
  bool atOnce = false;
  void fields(auto& io) {
    int count = atOnce ? -1 : static_cast<int>(points.size());
    io.int16(count);
    if constexpr (Reads<std::remove_cvref_t<decltype(io)>>) atOnce = count < 0;
    io.entries(points, count, [](auto& each, MapPoint& point) { point.fields(each); });
  }
};
