// Draws the heads of people: faces, hair and hats.
#include "pictures/world/head.h"

#include <algorithm>

#include "pictures/world/figure.h"

namespace art {

Point onHead(const Head& h, double side, double high, double out) {
  double ring = std::sqrt(std::max(0., 1 - high * high)) * h.r * out;
  return {h.at.x + ring * std::sin(side), h.at.y - high * h.r * out + ring * std::cos(side) * .2};
}

namespace {

// How a mood moves the face. Lengths are in twentieths of the head's radius, and positive ones point down.
struct Expression {
  double browTilt;  // how much lower the brow's inner end is than its outer end
  double eyeHeight;
  double mouthCorner, mouthMiddle, mouthWidth;
  double blush;
  bool isMouthOpen = false;
};

const Expression& expressionOf(Mood mood) {
  static constexpr Expression EXPRESSIONS[] = {
      {0, 1, -.45, .9, 2.2, .38},          // Friendly
      {-.2, .9, -1.1, 0, 3.3, .38, true},  // Merry
      {0, .88, -.15, .35, 2.2, .22},       // Calm
      {1.1, .84, .55, -.1, 2.6, .1},       // Grave
      {-1.7, .8, 1, -.4, 2.1, .1},         // Weary
      {2.3, .84, 1.5, -.4, 3, .1},         // Fierce
  };
  return EXPRESSIONS[static_cast<int>(mood)];
}

// Draws wrinkles below the eye and at its outer corner. `outwards` is half the width of the eye, negative if this corner is on the left.
void drawWrinkles(cairo_t* pen, Point eye, double outwards, double high, Colour colour, double width) {
  addCurve(pen, {{eye.x - outwards * .8, eye.y + high * 1.4}, {eye.x, eye.y + high * 1.7}, {eye.x + outwards * .8, eye.y + high * 1.4}},
           false);
  for (double up : {-.3, .5})
    addCurve(pen, {{eye.x + outwards * 1.6, eye.y + high * up * .6}, {eye.x + outwards * 2.3, eye.y + high * up * 1.6}}, false);
  strokePath(pen, colour, width);
}

}  // namespace

void drawEye(const Head& h, double side, const Look& look, bool eyesClosed) {
  double narrow = std::cos(h.turn + side);
  if (narrow < .2) return;
  Colour lashes = hex(0x2B1D22);
  Point p = onHead(h, h.turn + side, -.16, .93);
  double w = h.r * .175 * std::sqrt(narrow);
  const Expression& face = expressionOf(look.mood);
  double high = h.r * (look.isWoman ? .285 : .24) * face.eyeHeight * (1 - .25 * look.age);
  double fine = h.r / 20;
  if (eyesClosed) {
    addCurve(h.pen, {{p.x - w, p.y}, {p.x, p.y + 2 * fine}, {p.x + w, p.y}}, false);
    return strokePath(h.pen, ink, 1.5 * fine);
  }
  addOval(h.pen, p, w, high);
  fillFlat(h.pen, lashes);
  addOval(h.pen, {p.x, p.y + high * .42}, w * .72, high * .48);
  fillFlat(h.pen, mix(look.cloth, hex(0x8A5A3A), .45));
  addOval(h.pen, {p.x - w * .25, p.y - high * .4}, w * .42, high * .26);
  fillFlat(h.pen, hex(0xFFFFFF));
  std::vector<Point> lash;  // the lashes extend beyond the outer corner of the eye
  for (double a = -1.25; a < 1.3; a += .5) lash.push_back({p.x + w * 1.12 * std::sin(a), p.y - high * 1.02 * std::cos(a)});
  double out = side * (look.isWoman ? 2.4 : .7) * fine;
  Point& end = side < 0 ? lash.front() : lash.back();
  end = {end.x + out, end.y - .4 * fine};
  addCurve(h.pen, lash, false);
  strokePath(h.pen, lashes, 1.4 * fine);
  double tilt = (side < 0 ? 1 : -1) * face.browTilt * fine, brow = p.y - high * 1.5 - look.age * fine;
  addCurve(h.pen, {{p.x - w * 1.1, brow - tilt}, {p.x, brow - h.r * .05}, {p.x + w * 1.1, brow + tilt}}, false);
  strokePath(h.pen, fade(dim(look.hair, .3), .75 + .25 * look.age), (look.isWoman ? .8 : 1.4) * (1 + look.age) * fine);
  if (look.age >= .4 && !look.isWoman) drawWrinkles(h.pen, p, side < 0 ? -w : w, high, fade(dim(look.skin, .5), .5 * look.age), .8 * fine);
}

namespace {

// The holes of the eyes and the nose, and the teeth.
void drawSkull(const Head& h) {
  Colour hole = hex(0x3A3036);
  for (double side : {-.46, .46}) {
    if (std::cos(h.turn + side) < .2) continue;
    addOval(h.pen, onHead(h, h.turn + side, -.12, .93), h.r * .25, h.r * .29);
    fillFlat(h.pen, hole);
  }
  addOval(h.pen, onHead(h, h.turn, -.42, .95), h.r * .07, h.r * .1);
  fillFlat(h.pen, hole);
  for (double side : {-.3, -.1, .1, .3}) {
    Point from = onHead(h, h.turn + side, -.6, .93), to = onHead(h, h.turn + side, -.76, .93);
    addStick(h.pen, from, to, h.r * .025, h.r * .025);
    fillFlat(h.pen, hole);
  }
}

void drawMouth(const Head& h, const Look& look) {
  const Expression& face = expressionOf(look.mood);
  double fine = h.r / 20, wide = face.mouthWidth * fine;
  Point mouth = onHead(h, h.turn, -.58, .93);
  Point left{mouth.x - wide, mouth.y + face.mouthCorner * fine}, right{mouth.x + wide, left.y};
  if (!face.isMouthOpen) {
    addCurve(h.pen, {left, {mouth.x, mouth.y + face.mouthMiddle * fine}, right}, false);
    return strokePath(h.pen, fade(hex(0x9A3B30), .9), 1.2 * fine);
  }
  addCurve(h.pen, {left,
                   {mouth.x, mouth.y - .2 * fine},
                   right,
                   {mouth.x + wide * .55, mouth.y + 2.5 * fine},
                   {mouth.x - wide * .55, mouth.y + 2.5 * fine}});
  fillShaded(h.pen, hex(0x9A3B30), .6 * fine);
  addStick(h.pen, {mouth.x - wide * .55, mouth.y + .2 * fine}, {mouth.x + wide * .55, mouth.y + .2 * fine}, .5 * fine, .5 * fine);
  fillFlat(h.pen, ivory);
}

void drawFace(const Head& h, const Look& look, bool eyesClosed) {
  double left = std::sin(std::max(-pi / 2, h.turn - 1.35));
  double right = std::sin(std::min(pi / 2, h.turn + 1.35));
  if (h.turn > 2.6 || right - left < .1) return;
  double x = h.at.x + h.r * (left + right) / 2, w = h.r * (right - left) / 2 * .98, y = h.at.y;
  double chin = x + w * .12 * std::sin(h.turn), jaw = w * .34 * std::pow(look.girth, 2);
  addCurve(h.pen, {{x - w, y - h.r * .2},
                   {x - w * .9, y + h.r * .42},
                   {chin - jaw, y + h.r * .96},
                   {chin + jaw, y + h.r * .96},
                   {x + w * .9, y + h.r * .42},
                   {x + w, y - h.r * .2},
                   {x, y - h.r * .9}});
  fillShaded(h.pen, look.skin, .8, .12);
  if (std::cos(h.turn) < 0) return;
  if (look.isSkeleton) return drawSkull(h);
  for (double side : {-.85, .85})
    if (std::cos(h.turn + side) > .15)
      drawGlow(h.pen, onHead(h, h.turn + side, -.42, .9), h.r * .24, h.r * .16, fade(vermilion, expressionOf(look.mood).blush));
  if (look.beard == Beard::Stubble) {
    addCurve(h.pen, {{x - w * .88, y + h.r * .3},
                     {chin - w * .3, y + h.r * .42},
                     {chin + w * .3, y + h.r * .42},
                     {x + w * .88, y + h.r * .3},
                     {chin + jaw * 1.3, y + h.r * .86},
                     {chin, y + h.r * .97},
                     {chin - jaw * 1.3, y + h.r * .86}});
    fillFlat(h.pen, fade(look.hair, .15));
  }
  for (double side : {-.46, .46}) drawEye(h, side, look, eyesClosed);
  drawMouth(h, look);
}

// Returns the height of the hair's lower edge at this angle from the middle of the face: on the forehead in front, at the neck behind.
double hairEdge(double angle, const Look& look) {
  double a = std::abs(angle);
  if (a > 1.45) return look.style == Hair::Short ? -.62 : -.8;
  if (a > 1.08) return mix(.1, look.isWoman ? -.75 : -.45, (a - 1.08) / .37);
  double tooth = std::abs(std::fmod((angle + 4.1) * (look.isWoman ? 1.15 : .9), 1.) * 2 - 1);
  return mix(.14, .52, std::pow(tooth, 1.4));
}

void drawHair(const Head& h, const Look& look) {
  auto edge = [&](double side) { return hairEdge(std::remainder(side - h.turn, 2 * pi), look); };
  cairo_new_path(h.pen);
  for (double side = -pi / 2; side <= pi / 2 + .01; side += pi / 48) {
    Point p = onHead(h, side, edge(side), 1.08);
    cairo_line_to(h.pen, p.x, p.y);
  }
  cairo_arc_negative(h.pen, h.at.x, h.at.y, h.r * 1.1, -std::asin(edge(pi / 2)), -pi + std::asin(edge(-pi / 2)));
  cairo_close_path(h.pen);
  fillShaded(h.pen, look.hair);
  for (double side = -1.2; side < 1.3; side += .3) {
    Point from = onHead(h, side * .75, .82, 1.04), to = onHead(h, side, std::min(.7, edge(side) + .12), 1.04);
    addCurve(h.pen, {from, {mix(from.x, to.x, .6), mix(from.y, to.y, .4)}, to}, false);
    strokePath(h.pen, fade(dim(look.hair, .5), .35), .045 * h.r);
  }
  cairo_arc(h.pen, h.at.x, h.at.y + h.r * .12, h.r * .86, -2.35, -1.1);
  strokePath(h.pen, fade(lighten(look.hair, .75), .32), h.r * .12);
}

// Draws hair, beards and hats. Their positions are relative to the middle of the head, and the wind moves them.
struct HairPainter {
  Doll& doll;
  const Look& look;
  Vec middle;
  double wind;

  Vec at(double x, double y, double z) const { return middle + Vec{x, y, z}; }
  void ribbon(Vec from, Colour colour) const {
    for (double side : {-3., 3.})
      doll.addStrip({from, from + Vec{side, -9, -5 + wind * .6}, from + Vec{side * 1.8, -20, -7 + wind * 1.6}}, colour, 2.6, -2);
  }
  void knot() const {
    ribbon(at(0, 21, -9), vermilion);
    doll.addBall(at(0, 25, -6), 7.5, look.hair, .9, 14);
    doll.addLimb(at(-5, 20, -5), at(5, 20, -5), 2.4, 2.4, look.trim, 15);
  }
  void loose() const {
    doll.addShape({at(-16, 6, -8), at(16, 6, -8), at(17, -28, -12 + wind), at(9, -56, -13 + wind * 2), at(-9, -56, -13 + wind * 2),
                   at(-17, -28, -12 + wind)},
                  look.hair, -6);
    doll.addBall(at(0, 22, -4), 5.5, look.hair, .8, 14);
    doll.addLimb(at(-11, 22, -4), at(11, 23, -4), 1.2, 1.6, look.trim, 15);
  }
  void tail() const {
    ribbon(at(0, 15, -19), look.cloth);
    doll.addShape({at(-4, 18, -17), at(4, 18, -17), at(9, 4, -29 + wind), at(6, -24, -28 + wind * 2), at(0, -42, -22 + wind * 2.6),
                   at(-7, -20, -24 + wind * 2), at(-7, 4, -25 + wind)},
                  look.hair);
    doll.addBall(at(0, 16, -17), 4, look.trim, 1, 2);
  }
  void buns() const {
    for (double side : {-1., 1.}) {
      doll.addBall(at(side * 15, 17, -4), 7.5, look.hair, 1, 8 + side);
      doll.addBall(at(side * 12, 11, -2), 3, rose, 1, 16);
      doll.addStrip({at(side * 15, 4, -3), at(side * 19, -12, -4 + wind * .5), at(side * 17, -30, -4 + wind)}, look.hair, 5, -1);
    }
  }
  void moustache(double droop) const {
    for (double side : {-1., 1.})
      doll.addStrip({at(side * 1.5, -6.5, 19), at(side * 6, -7.5, 18), at(side * 10, -7 - droop, 16)}, beardColour(), 2.4, 16);
  }
  Colour beardColour() const { return lighten(look.hair, .2 * look.age); }
  // A beard that begins at the cheeks and ends this much below the middle of the head.
  void beard(double length, double tipWidth) const {
    doll.addShape(
        {at(-17, -2, 9), at(-9, -12, 15), at(0, -14, 17), at(9, -12, 15), at(17, -2, 9), at(14, -14, 11),
         at(tipWidth, mix(-14, -length, .55), 14), at(0, -length, 15), at(-tipWidth, mix(-14, -length, .55), 14), at(-14, -14, 11)},
        beardColour(), 12);
    moustache(6);
  }
  void chinBeard() const {
    doll.addShape({at(-4.5, -15, 17), at(4.5, -15, 17), at(3.5, -25, 17), at(0, -36, 16 + wind), at(-3.5, -25, 17)}, beardColour(), 12);
    moustache(7);
  }
  void headband(double r) const {
    doll.add(doll.depth(middle) + 8, [r, *this] {  // captures a copy, because this object no longer exists when the part is drawn
      const Doll& d = doll;
      Head h{d.pen, d.toScreen(middle), r * d.size, d.turn};
      addCurve(d.pen, {onHead(h, -pi / 2, .22, 1.1), onHead(h, -.5, .34, 1.1), onHead(h, .5, .34, 1.1), onHead(h, pi / 2, .22, 1.1)},
               false);
      strokePath(d.pen, headwear(), 4.2 * d.size);
    });
    ribbon(at(0, 5, -21), headwear());
    doll.addShape({at(-9, 17, -2), at(-13, 25, -8), at(-4, 22, -3), at(-1, 29, -9), at(4, 22, -2), at(11, 25, -8), at(10, 16, -1)},
                  look.hair, 6, false);
  }
  void strawHat() const {
    doll.add(doll.depth(middle) + 22, [*this] {
      const Doll& d = doll;
      Colour straw = hex(0xD8B878);
      Point top = d.toScreen(at(0, 33, 0)), brim = d.toScreen(at(0, 9, 0));
      double w = 33 * d.size, slope = mix(top.y, brim.y, .62);
      addCurve(d.pen, {{top.x, top.y},
                       {brim.x + w * .6, slope},
                       {brim.x + w, brim.y},
                       {brim.x + w * .5, brim.y + w * .24},
                       {brim.x - w * .5, brim.y + w * .24},
                       {brim.x - w, brim.y},
                       {brim.x - w * .6, slope}});
      fillShaded(d.pen, straw);
      for (double x = -.8; x < .9; x += .32) {
        addCurve(d.pen, {{top.x, top.y + 3}, {brim.x + w * x, brim.y + w * .2 * (1 - x * x)}}, false);
        strokePath(d.pen, fade(dim(straw, .5), .4), 1);
      }
    });
  }
  Colour headwear() const { return look.headwear.a > 0 ? look.headwear : look.cloth; }
  void cap() const {
    doll.addCloth(at(0, 27, 0), 13, at(0, 11, 0), 22, headwear(), 22, look.trim);
    doll.addBall(at(0, 30, 0), 4, vermilion, 1, 24);
  }
  // The tall hat of officials and scholars.
  void officialHat() const {
    doll.addCloth(at(0, 34, -3), 15, at(0, 20, -2), 16, headwear(), 21);
    doll.addCloth(at(0, 23, 0), 17, at(0, 11, 0), 22, headwear(), 22, look.trim);
    if (std::cos(doll.turn) > 0) doll.addBall(at(0, 17, 20), 3, jade, 1, 26);
  }
  void helmet() const {
    doll.addStrip({at(0, 36, 0), at(0, 44, -3), at(0, 38, -13 + wind), at(0, 26, -20 + wind * 2)}, vermilion, 6, 21);
    for (double side : {-1., 1.})
      doll.addShape({at(side * 20, 10, -4), at(side * 21, 10, 7), at(side * 19, -10, 8), at(side * 19, -12, -4)}, look.plate, 10);
    doll.addCloth(at(0, 31, 0), 9, at(0, 10, 0), 23, look.plate, 22, look.trim);
    doll.addLimb(at(0, 30, 0), at(0, 37, 0), 3.4, 1.6, look.trim, 24);
    if (std::cos(doll.turn) > 0) doll.addBall(at(0, 19, 17), 3.4, vermilion, 1, 26);
  }
  // A cloth that is bound around the hair.
  void headcloth() const {
    ribbon(at(0, 10, -21), headwear());
    doll.addBall(at(0, 21, -1), 18, headwear(), .72, 21);
    doll.addCloth(at(0, 17, 0), 20, at(0, 9, 0), 22, headwear(), 22);
  }
  void horns() const {
    for (double side : {-1., 1.})
      doll.addBentLimb({{at(side * 13, 13, 4), 4.6}, {at(side * 22, 22, 4), 3.4}, {at(side * 20, 34, 4), .8}}, ivory, 16);
  }
};

}  // namespace

void addHead(Doll& doll, const Bones& bones, const Pose& pose, const Look& look) {
  constexpr double HEAD_RADIUS = 20;
  Vec middle = bones.head;
  doll.add(doll.depth(middle) + 7, [=, &doll] {
    Head h{doll.pen, doll.toScreen(middle), HEAD_RADIUS * doll.size, doll.turn};
    addOval(doll.pen, {h.at.x - h.r * .12 * std::sin(h.turn), h.at.y - h.r * .06}, h.r * .92, h.r * .92);
    fillShaded(doll.pen, look.style == Hair::Bald ? look.skin : dim(look.hair, .25));
    drawFace(h, look, pose.eyesClosed);
    if (look.style != Hair::Bald) drawHair(h, look);
  });
  HairPainter hair{doll, look, middle, -pose.wind * 4};
  if (look.isWoman)  // locks in front of the ears
    for (double side : {-1., 1.})
      doll.addShape(
          {hair.at(side * 18, 4, 5), hair.at(side * 20.5, -8, 6), hair.at(side * 18, -25, 7 + pose.wind * .5), hair.at(side * 16, -8, 9)},
          look.hair, 9);
  switch (look.beard) {
    case Beard::None:
    case Beard::Stubble: break;
    case Beard::Moustache: hair.moustache(1); break;
    case Beard::Pointed: hair.chinBeard(); break;
    case Beard::Full: hair.beard(23, 10); break;
    case Beard::Long: hair.beard(36, 8); break;
  }
  switch (look.style) {
    case Hair::Knot: hair.knot(); break;
    case Hair::Long: hair.loose(); break;
    case Hair::Tail: hair.tail(); break;
    case Hair::Buns: hair.buns(); break;
    case Hair::Short: hair.headband(HEAD_RADIUS); break;
    case Hair::Bald: break;
  }
  switch (look.hat) {
    case Hat::None: break;
    case Hat::Straw: hair.strawHat(); break;
    case Hat::Cap: hair.cap(); break;
    case Hat::Horns: hair.horns(); break;
    case Hat::Official: hair.officialHat(); break;
    case Hat::Helmet: hair.helmet(); break;
    case Hat::Cloth: hair.headcloth(); break;
  }
}

}  // namespace art
