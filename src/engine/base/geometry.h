#pragma once
#include <cstdint>

struct Point {
  float x = 0, y = 0;
  friend Point operator+(Point a, Point b) { return {a.x + b.x, a.y + b.y}; }
  friend Point operator-(Point a, Point b) { return {a.x - b.x, a.y - b.y}; }
  friend Point operator*(Point a, float k) { return {a.x * k, a.y * k}; }
  friend bool operator==(Point, Point) = default;
};

struct Size {
  float w = 0, h = 0;
  friend bool operator==(Size, Size) = default;
};

struct Rect {
  float x = 0, y = 0, w = 0, h = 0;
  float right() const { return x + w; }
  float top() const { return y + h; }  // the larger y, whatever way the axis points
  Point centre() const { return {x + w / 2, y + h / 2}; }
  bool empty() const { return w <= 0 || h <= 0; }
  bool contains(Point p) const { return p.x >= x && p.x < x + w && p.y >= y && p.y < y + h; }
  Rect intersection(const Rect& other) const;  // the area that both cover
  Rect unionWith(const Rect& other) const;     // the smallest rectangle around both; an empty one is ignored
  friend bool operator==(const Rect&, const Rect&) = default;
};

struct Colour {
  uint8_t r = 255, g = 255, b = 255, a = 255;
  static constexpr Colour hex(uint32_t rgb) {
    return {static_cast<uint8_t>(rgb >> 16), static_cast<uint8_t>(rgb >> 8), static_cast<uint8_t>(rgb), 255};
  }
  friend bool operator==(Colour, Colour) = default;
  friend Colour operator*(Colour a, Colour b) {  // multiplies each channel, as if one colour were seen through the other
    auto times = [](uint8_t x, uint8_t y) { return static_cast<uint8_t>((x * y + 127) / 255); };
    return {times(a.r, b.r), times(a.g, b.g), times(a.b, b.b), times(a.a, b.a)};
  }
};

// Maps a node's own coordinates to the window's.
struct Affine {
  float a = 1, b = 0, c = 0, d = 1, x = 0, y = 0;
  Point operator()(Point p) const { return {a * p.x + c * p.y + x, b * p.x + d * p.y + y}; }
  Affine operator*(const Affine& inner) const;       // applies `inner` first, then this
  Affine inverse() const;                            // maps all points to (0,0) if there is no inverse
  bool upright() const { return b == 0 && c == 0; }  // neither rotated nor skewed
  Rect bounds(const Rect& area) const;               // the upright rectangle around the mapped area
};
