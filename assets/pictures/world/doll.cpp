/*
 * Collects the parts of a figure as closures, each with a depth, and paints them when the doll is
 * destroyed. The depth is computed when a part is added, but the closure turns its points into
 * pixels later, with the foot, turn, size and roll of that moment. Set these before adding the
 * first part and don't change them afterwards. The cairo context has to live until the doll's
 * scope ends.
 */
#include "pictures/world/doll.h"

#include <algorithm>

namespace art {

// Paints the smallest depth first. The sort is stable, so parts of equal depth keep the order in
// which they were added.
Doll::~Doll() {
  std::stable_sort(parts_.begin(), parts_.end(), [](auto& a, auto& b) { return a.depth < b.depth; });
  for (auto& part : parts_) part.draw();
}

// Screen y grows downwards, so the height is subtracted. Nearer points sink a little, as if seen
// from slightly above: facing the viewer at size 1, z = 10 lowers a point by 2.8 pixels.
Point Doll::toScreen(Vec v) const {
  constexpr double VIEW_FROM_ABOVE = .28;
  Vec r = rolled(v);
  return {foot.x + size * (r.x * std::cos(turn) + r.z * std::sin(turn)), foot.y + size * (depth(v) * VIEW_FROM_ABOVE - r.y)};
}

double Doll::visibleWidth(double wide, double thick) const { return size * std::hypot(wide * std::cos(turn), thick * std::sin(turn)); }

std::vector<Point> Doll::toScreen(const std::vector<Vec>& points) const {
  std::vector<Point> all;
  for (Vec v : points) all.push_back(toScreen(v));
  return all;
}

void Doll::add(double depth, std::function<void()> draw) {
  // Within a group the part's own depth, and with it the effect of nearer, is dropped. The step is
  // tiny, .0099 for the hundredth part, so groups have to lie further apart than their steps add
  // up to.
  double inOrder = static_cast<double>(parts_.size()) * 1e-4;
  parts_.push_back({std::isnan(shared_) ? depth : shared_ + inOrder, std::move(draw)});
}

void Doll::addBall(Vec middle, double r, Colour colour, double high, double nearer) {
  add(depth(middle) + nearer, [=, this] {
    addOval(pen, toScreen(middle), r * size, r * high * size);
    fillShaded(pen, colour);
  });
}

void Doll::addLimb(Vec a, Vec b, double ra, double rb, Colour colour, double nearer) {
  add(std::max(depth(a), depth(b)) + nearer, [=, this] {
    addStick(pen, toScreen(a), toScreen(b), ra * size, rb * size);
    fillShaded(pen, colour);
  });
}

void Doll::addBentLimb(std::vector<Ball> balls, Colour colour, double nearer) {
  // Needs at least two balls. The depth is read here because the vector is moved into the closure
  // below.
  double middle = depth(balls[1].at);
  add(middle + nearer, [balls = std::move(balls), colour, this] {
    for (size_t i = 1; i < balls.size(); ++i)
      addStick(pen, toScreen(balls[i - 1].at), toScreen(balls[i].at), balls[i - 1].r * size, balls[i].r * size);
    fillShaded(pen, colour);
  });
}

void Doll::addShape(std::vector<Vec> points, Colour colour, double nearer, bool soft) {
  double middle = 0;
  for (Vec v : points) middle += depth(v) / static_cast<double>(points.size());
  add(middle + nearer, [points = std::move(points), colour, soft, this] {
    if (soft) addCurve(pen, toScreen(points));
    else addPolygon(pen, toScreen(points));
    fillShaded(pen, colour);
  });
}

void Doll::addStrip(std::vector<Vec> points, Colour colour, double width, double nearer) {
  double middle = depth(points[points.size() / 2]);
  add(middle + nearer, [points = std::move(points), colour, width, this] {
    addCurve(pen, toScreen(points), false);
    strokePath(pen, colour, width * size);
  });
}

void Doll::addCloth(Vec top, double topRadius, Vec bottom, double bottomRadius, Colour colour, double nearer, Colour hem) {
  add(depth(top) + nearer, [=, this] {
    constexpr double THICKNESS = .72;
    Point a = toScreen(top), b = toScreen(bottom);
    double ra = visibleWidth(topRadius, topRadius * THICKNESS);
    double rb = visibleWidth(bottomRadius, bottomRadius * THICKNESS);
    double drop = rb * .32;
    cairo_move_to(pen, a.x - ra, a.y);
    cairo_curve_to(pen, a.x - ra, mix(a.y, b.y, .45), b.x - rb, mix(a.y, b.y, .7), b.x - rb, b.y);
    cairo_curve_to(pen, b.x - rb * .5, b.y + drop, b.x + rb * .5, b.y + drop, b.x + rb, b.y);
    cairo_curve_to(pen, b.x + rb, mix(a.y, b.y, .7), a.x + ra, mix(a.y, b.y, .45), a.x + ra, a.y);
    cairo_curve_to(pen, a.x + ra * .5, a.y - ra * .25, a.x - ra * .5, a.y - ra * .25, a.x - ra, a.y);
    cairo_close_path(pen);
    fillShaded(pen, colour);
    // Without a visible hem, the cloth ends here and gets no folds either.
    if (hem.a <= 0) return;
    for (double fold : {-.55, -.1, .4}) {
      addCurve(pen,
               {{a.x + ra * fold * .8, mix(a.y, b.y, .3)},
                {mix(a.x, b.x, .6) + rb * fold * .75, mix(a.y, b.y, .65)},
                {b.x + rb * fold, b.y + drop * .4}},
               false);
      strokePath(pen, fade(dim(colour, .6), .4), 1.1 * size);
    }
    double w = rb * .95, y = b.y - 2.4 * size;
    cairo_move_to(pen, b.x - w, y);
    cairo_curve_to(pen, b.x - w * .5, y + drop, b.x + w * .5, y + drop, b.x + w, y);
    strokePath(pen, hem, 2.4 * size);
  });
}

}  // namespace art
