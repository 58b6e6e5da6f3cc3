#pragma once
// Draws a figure, or a layer of it such as the weapon: collects its parts in three dimensions and draws the farthest ones first.
#include <cmath>
#include <functional>
#include <vector>

#include "pictures/world/brush.h"

namespace art {

// x points to the figure's left hand, y up, and z to its front.
struct Vec {
  double x, y, z;
};
constexpr Vec operator+(Vec a, Vec b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
constexpr Vec operator*(Vec a, double t) { return {a.x * t, a.y * t, a.z * t}; }

class Doll {
 public:
  // `turned` is in radians: 0 faces the viewer, pi faces away.
  Doll(cairo_t* with, Point standing, double turned, double scale = 1) : pen(with), foot(standing), turn(turned), size(scale) {}
  ~Doll();  // draws all parts
  Doll(const Doll&) = delete;

  void lieDown(double angle) { roll_ = angle; }  // lays the figure on its side: on the left one with pi / 2
  double depth(Vec v) const { return v.z * std::cos(turn) - rolled(v).x * std::sin(turn); }
  Point toScreen(Vec v) const;
  double visibleWidth(double widthFromFront, double widthFromSide) const;

  // All parts until the next call get this depth and are drawn in the order in which they are added. Without an argument, each part has a
  // depth of its own again.
  void group(double depth = NAN) { shared_ = depth; }
  void add(double depth, std::function<void()> draw);

  struct Ball {
    Vec at;
    double r;
  };
  // `nearer` moves a part in front of other parts (or behind them, if negative) that are equally deep.
  void addBall(Vec middle, double r, Colour colour, double high = 1, double nearer = 0);
  void addLimb(Vec a, Vec b, double ra, double rb, Colour colour, double nearer = 0);
  void addBentLimb(std::vector<Ball> balls, Colour colour, double nearer = 0);  // in one piece, without seams
  void addShape(std::vector<Vec> points, Colour colour, double nearer = 0, bool soft = true);
  void addStrip(std::vector<Vec> points, Colour colour, double width, double nearer = 0);
  // Cloth around the body, between a ring at the top and one at the bottom. With a hem, it also has folds.
  void addCloth(Vec top, double topRadius, Vec bottom, double bottomRadius, Colour colour, double nearer = 0, Colour hem = {0, 0, 0, 0});

  cairo_t* const pen;
  Point foot;
  double turn, size;

 private:
  struct Part {
    double depth;
    std::function<void()> draw;
  };
  Vec rolled(Vec v) const { return {v.x * std::cos(roll_) + v.y * std::sin(roll_), v.y * std::cos(roll_) - v.x * std::sin(roll_), v.z}; }
  std::vector<Point> toScreen(const std::vector<Vec>& points) const;
  std::vector<Part> parts_;
  double shared_ = NAN, roll_ = 0;
};

}  // namespace art
