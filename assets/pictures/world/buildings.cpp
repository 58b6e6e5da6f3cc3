/*
 * Paints houses, arches, bridges and boats from the front, placing everything relative to the foot
 * and size of a site, with y growing downwards. There is no depth sorting: each function paints
 * from back to front, usually a shadow first, then walls or posts, then what covers them, so the
 * order of calls matters. Houses and arches share drawRoof and drawBlock. Roof colours and plank
 * tints come from the sign or the seed, so a site looks the same each time it is drawn.
 */
#include <algorithm>
#include <cmath>
#include <string>

#include "pictures/world/scenery.h"

namespace art {

namespace {

// A roof seen from the front: `top` and `bottom` are half of its width at the ridge and at the eaves.
struct Roof {
  double x, ridge, eave, top, bottom;
  Colour colour;
};

// Adds the lower edge of a roof, whose ends are turned up.
void addEaves(cairo_t* pen, const Roof& roof) {
  // The pen must already stand at the left tip, 13 above the eave. LIFT has to match `tip` in
  // drawRoof, or the two ends would differ in height. SAG only pulls on the curve: its middle
  // hangs 2 below the eave, not 7.
  constexpr double SAG = 7, LIFT = 13;
  cairo_curve_to(pen, roof.x - roof.bottom * .7, roof.eave + SAG, roof.x + roof.bottom * .7, roof.eave + SAG, roof.x + roof.bottom,
                 roof.eave - LIFT);
}

void drawTiles(cairo_t* pen, const Roof& roof) {
  // Counts the tile lines on each side of the middle one: a `bottom` of 60 gives 10, so 21 lines
  // in all. `bottom` must be at least 5.5, because the count is a divisor below.
  int columns = static_cast<int>(roof.bottom / 5.5);
  for (int i = -columns; i <= columns; ++i) {
    double at = static_cast<double>(i) / columns;
    // At 55% of the height the roof has only 35% of its extra width, which makes the lines curve
    // inwards like the outline. They run 7 past the eave, and the clip in drawRoof cuts them off.
    Point top{roof.x + roof.top * at, roof.ridge}, middle{roof.x + mix(roof.top, roof.bottom, .35) * at, mix(roof.ridge, roof.eave, .55)},
        low{roof.x + roof.bottom * at, roof.eave + 7};
    addCurve(pen, {top, middle, low}, false);
    strokePath(pen, fade(dim(roof.colour, .65), .5), 1.6);
    addCurve(pen, {{top.x - 1.6, top.y}, {middle.x - 1.8, middle.y}, {low.x - 2, low.y}}, false);
    strokePath(pen, fade(lighten(roof.colour, .6), .28), 1);
  }
}

void drawRoof(cairo_t* pen, const Roof& roof) {
  double tip = roof.eave - 13, bend = mix(roof.ridge, roof.eave, .6);
  // Needed twice, as fillShaded uses up the path and the clip needs it again.
  auto outline = [&] {
    cairo_move_to(pen, roof.x - roof.top, roof.ridge);
    cairo_curve_to(pen, roof.x - roof.top, bend, roof.x - roof.bottom * .92, roof.eave - 4, roof.x - roof.bottom, tip);
    addEaves(pen, roof);
    cairo_curve_to(pen, roof.x + roof.bottom * .92, roof.eave - 4, roof.x + roof.top, bend, roof.x + roof.top, roof.ridge);
    cairo_close_path(pen);
  };
  outline();
  fillShaded(pen, roof.colour, 1.3, .34);
  cairo_save(pen);
  outline();
  cairo_clip(pen);
  drawTiles(pen, roof);
  // Drops the clip, which would otherwise cut off the outer half of the golden edge and the ends
  // of the ridge.
  cairo_restore(pen);
  cairo_move_to(pen, roof.x - roof.bottom, tip);
  addEaves(pen, roof);
  strokePath(pen, dim(gold, .15), 3.2);
  // A wide dark line, then a narrow light one 1 higher, so that the ridge keeps a dark border.
  for (const auto& [up, width, colour] : {std::tuple{0., 8., dim(roof.colour, .6)}, {1., 3.4, lighten(roof.colour, .2)}}) {  // the ridge
    double y = roof.ridge - up;
    addCurve(pen,
             {{roof.x - roof.top - 8, y - 7},
              {roof.x - roof.top, y - 1},
              {roof.x, y + 1},
              {roof.x + roof.top, y - 1},
              {roof.x + roof.top + 8, y - 7}},
             false);
    strokePath(pen, colour, width);
  }
}

void drawBlock(cairo_t* pen, double x, double y, double w, double h, Colour colour, double rim, double shade = .3) {
  cairo_rectangle(pen, x, y, w, h);
  fillShaded(pen, colour, rim, shade);
}

void drawOpening(cairo_t* pen, double left, double floor, double w, double tall, bool door) {
  drawBlock(pen, left, floor - tall, w, tall, door ? walnut : hex(0xF9E3A8), 1.4, .2);
  for (double at = .25; at < .9; at += .25) {  // the planks of a door, or the lattice of a window
    addStick(pen, {left + w * at, floor - tall}, {left + w * at, floor}, .7, .7);
    if (!door) addStick(pen, {left, floor - tall * at}, {left + w, floor - tall * at}, .7, .7);
  }
  // Filling all bars at once keeps the crossings of the translucent lattice from turning darker.
  fillFlat(pen, door ? dim(walnut, .4) : fade(walnut, .8));
}

void drawStorey(cairo_t* pen, double x, double floor, double half, double high, bool entrance) {
  drawBlock(pen, x - half, floor - high, half * 2, high, hex(0xEEDFC0), 1.2, .22);
  cairo_rectangle(pen, x - half, floor - high, half * 2, high * .3);
  fillFlat(pen, fade(night, .28));  // the shadow of the eaves
  drawBlock(pen, x - half, floor - high * .16, half * 2, high * .16, stone, .6);
  // Setting the lowest bit makes the count odd, so that a middle bay exists for the door. A half
  // width of 100 gives 4, then 5 bays of 40; a half width of 50 gives 3.
  int bays = std::max(3, static_cast<int>(half / 22) | 1);
  double bay = half * 2 / bays;
  for (int i = 0; i < bays; ++i) {
    bool door = entrance && i == bays / 2;
    // A margin of 7 on each side leaves room for the pillars, so a bay must be wider than 14.
    // Windows start at 24% of the height and end at 68%, while doors reach 74%.
    drawOpening(pen, x - half + i * bay + 7, door ? floor : floor - high * .24, bay - 14, high * (door ? .74 : .44), door);
  }
  // One pillar more than bays. The clamp moves the outer ones inwards by half their width, so they
  // end flush with the wall.
  for (int i = 0; i <= bays; ++i)
    drawBlock(pen, std::clamp(x - half + i * bay, x - half + 3, x + half - 3) - 3, floor - high, 6, high, vermilion, .8);
}

// A banner with the name of the house. It hangs beside the house, where people in front of the door do not hide it.
void drawBanner(const Site& site, double x, double y) {
  // Expects characters of three bytes each in UTF-8, as common Chinese ones are; others would be
  // cut apart. Four characters make a cloth 78 long.
  int letters = static_cast<int>(site.sign.size() / 3);
  double high = letters * 16. + 14;
  drawGlow(site.pen, {x + 8, y + 2}, 18, 6, fade(night, .5));
  addStick(site.pen, {x, y}, {x, y - 122}, 2.6, 2);
  addStick(site.pen, {x - 2, y - 116}, {x + 25, y - 116}, 1.8, 1.8);
  fillShaded(site.pen, walnut);
  addCurve(site.pen, {{x + 4, y - 114},
                      {x + 23, y - 114},
                      {x + 23, y - 112 + high * .5},
                      {x + 24, y - 114 + high},
                      {x + 14, y - 118 + high},
                      {x + 4, y - 114 + high},
                      {x + 5, y - 112 + high * .5}});
  fillShaded(site.pen, vermilion, 1, .2);
  for (int i = 0; i < letters; ++i)
    drawSign(site.pen, {x + 13.5, y - 98 + i * 16.}, site.sign.substr(static_cast<size_t>(i) * 3, 3), 14, lighten(gold, .35));
}

}  // namespace

void drawHouse(const Site& site) {
  static constexpr Colour ROOF_COLOURS[] = {hex(0x557F86), hex(0x4F7F6C), hex(0x8A5A48), hex(0x5B6A8C)};
  double half = site.w / 2 - 14, x = site.foot.x, y = site.foot.y - 6;
  double eave = y - 54;
  // From four cells of height on, a house gets an upper storey, and its lower roof becomes flatter
  // to make room for it.
  bool tall = site.h >= 4 * CELL_SIZE;
  Colour roof = ROOF_COLOURS[seedOf(site.sign) % 4];
  // The shadow leans to the right, away from the light.
  addPolygon(site.pen, {{x - half, y}, {x + half, y - 30}, {x + half + 46, y + 2}, {x + half + 30, y + 20}, {x - half + 22, y + 14}});
  fillFlat(site.pen, fade(night, .3));
  drawBlock(site.pen, x - half - 8, y - 4, half * 2 + 16, 12, stone, 1);
  drawStorey(site.pen, x, y, half, 66, true);
  // The walls reach 12 above the eave, so the roof has to be drawn after them to hide their top.
  drawRoof(site.pen, {x, tall ? eave - 30 : eave - 34 - site.h * .22, eave, half * (tall ? .82 : .72), half + 26, roof});
  if (tall) {
    // The upper storey starts 8 below the lower ridge and covers part of that roof. Its own roof
    // then overlaps its walls by 8.
    drawStorey(site.pen, x, eave - 22, half * .66, 48, false);
    drawRoof(site.pen, {x, eave - 112, eave - 62, half * .42, half * .66 + 24, roof});
    // The lower end of this oval just touches the upper ridge.
    addOval(site.pen, {x, eave - 120}, 6, 8);
    fillShaded(site.pen, gold);
  }
  for (double side : {-1., 1.}) drawLantern(site.pen, {x + side * half * .42, y - 40}, 7);
  if (!site.sign.empty()) drawBanner(site, x - half - 6, y + 6);
}

static constexpr double PILLARS[] = {-1, -.42, .42, 1};  // positions of an arch's pillars: -1 = left end, 1 = right end

std::vector<Point> postsOf(const Site& site) {
  std::vector<Point> feet;
  // Sites without this word in their name get an empty list, and drawArch then draws no pillars.
  // With a width of 216 the posts stand at -100, -42, 42 and 100 from the middle. The inset of 8
  // must match drawArch, whose beams rest on these posts.
  if (site.name.find("牌坊") != site.name.npos)
    for (double at : PILLARS) feet.push_back({site.foot.x + (site.w / 2 - 8) * at, site.foot.y - 8});
  return feet;
}

void drawArch(const Site& site) {
  double half = site.w / 2 - 8, x = site.foot.x, y = site.foot.y - 8;
  Colour tiled = hex(0x4F7F6C);
  for (Point foot : postsOf(site)) {
    drawGlow(site.pen, {foot.x + 14, y + 4}, 28, 8, fade(night, .5));
    addStick(site.pen, foot, {foot.x, y - 112}, 6, 5.4);
    fillShaded(site.pen, vermilion);
    // Drawn after the pillar, so that the stone hides its round foot.
    drawBlock(site.pen, foot.x - 10, y - 10, 20, 14, stone, .9);
  }
  drawBlock(site.pen, x - half - 6, y - 92, half * 2 + 12, 8, vermilion, .9);
  drawBlock(site.pen, x - half - 6, y - 108, half * 2 + 12, 8, jade, .9);
  // .71 is the middle between the inner pillar at .42 and the outer one at 1.
  for (double side : {-.71, .71}) drawRoof(site.pen, {x + half * side, y - 132, y - 108, half * .2, half * .42, tiled});
  drawBlock(site.pen, x - half * .36, y - 134, half * .72, 28, hex(0x2F5F73), 2);
  drawSign(site.pen, {x, y - 120}, site.sign, 18, gold);
  // Comes last because it is wide enough to overlap both side roofs.
  drawRoof(site.pen, {x, y - 166, y - 134, half * .34, half * .62, tiled});
}

// Draws a bridge that people cross along its longer side.
void drawBridge(const Site& site) {
  // A square site counts as level.
  bool level = site.w >= site.h;
  // The deck reaches 6 beyond the site at both ends of the crossing. `left` and `right` include
  // this, so an upright bridge takes it off again and extends `top` and `low` instead.
  double left = site.foot.x - site.w / 2 - 6, top = site.foot.y + 8 - site.h;
  double right = left + site.w + 12, low = top + site.h;
  cairo_rectangle(site.pen, left + 10, top + 14, site.w, site.h);
  fillFlat(site.pen, fade(night, .35));
  // Only whole planks are laid: a length of 228 gives 240 / 12 = 20.
  int planks = static_cast<int>((level ? right - left : site.h + 12) / 12);
  for (int i = 0; i < planks; ++i) {
    Colour plank = mix(hex(0xC49A66), hex(0xA57A4C), stableRandom(site.seed + static_cast<uint32_t>(i)));
    if (level) drawBlock(site.pen, left + i * 12, top, 12, site.h, plank, .6, .16);
    else drawBlock(site.pen, left + 6, top - 6 + i * 12, site.w, 12, plank, .6, .16);
  }
  for (double side : {0., 1.}) {  // railings
    Point a = level ? Point{left, mix(top, low, side)} : Point{mix(left + 6, right - 6, side), top - 6};
    Point b = level ? Point{right, a.y} : Point{a.x, low + 6};
    // This is the number of gaps, so one more post is drawn. A railing of 240 has 6 gaps and 7
    // posts, and even a short one has a post in its middle.
    int posts = 2 + static_cast<int>(std::hypot(b.x - a.x, b.y - a.y) / 60);
    for (int i = 0; i <= posts; ++i) {
      Point foot{mix(a.x, b.x, static_cast<double>(i) / posts), mix(a.y, b.y, static_cast<double>(i) / posts)};
      addStick(site.pen, foot, {foot.x, foot.y - 22}, 3.4, 3);
    }
    addStick(site.pen, {a.x, a.y - 17}, {b.x, b.y - 17}, 2.4, 2.4);
    // Posts and rail are filled together, so no rim shows where they meet.
    fillShaded(site.pen, vermilion);
  }
}

// Draws a long boat. Behind its deck stand a bamboo roof to the left and a lantern to the right.
void drawBoat(const Site& site) {
  double left = site.foot.x - site.w / 2, right = left + site.w, low = site.foot.y + 8, top = low - site.h;
  drawGlow(site.pen, {site.foot.x + 10, low}, site.w * .6, site.h * .45, fade(night, .5));
  double roof = left + 70;
  // The roof and its ribs come before the hull, which then covers their lower ends.
  addCurve(site.pen, {{roof - 46, top + 12}, {roof - 42, top - 40}, {roof, top - 58}, {roof + 42, top - 40}, {roof + 46, top + 12}});
  fillShaded(site.pen, hex(0x6E6A58), 1.2);
  for (double x : {-28., 0., 28.}) {
    addStick(site.pen, {roof + x, top - 50 + std::abs(x) * .4}, {roof + x * 1.1, top + 8}, 1, 1);
    fillFlat(site.pen, fade(night, .4));
  }
  // The inset raises the lower edge more than it lowers the upper one. At 7 the deck starts 7
  // lower but ends 16.8 higher in the middle, which leaves a broad dark strip as the side of the
  // boat.
  auto addHull = [&](double inset) {
    addCurve(site.pen, {{left - 26 + inset * 2, top - 4 + inset},
                        {left + 24, top + 4 + inset},
                        {site.foot.x, top + 8 + inset},
                        {right - 24, top + 4 + inset},
                        {right + 26 - inset * 2, top - 4 + inset},
                        {right - 6, low - 6 - inset * 1.6},
                        {site.foot.x, low + 10 - inset * 2.4},
                        {left + 6, low - 6 - inset * 1.6}});
  };
  addHull(0);
  fillShaded(site.pen, hex(0x8A5A3C), 1.2);
  addHull(7);
  fillShaded(site.pen, hex(0xC49A66), .8, .16);
  for (double x = left + 20; x < right - 10; x += 20) {
    addStick(site.pen, {x, top + 18}, {x, low - 14}, .8, .8);
    fillFlat(site.pen, fade(walnut, .45));
  }
  Point post{right + 2, top + 16};
  addStick(site.pen, post, {post.x, post.y - 92}, 3, 2.2);
  addStick(site.pen, {post.x, post.y - 88}, {post.x + 16, post.y - 90}, 2, 2);
  fillShaded(site.pen, walnut);
  // Hangs just below the end of the arm, and is drawn last to stay in front of the post.
  drawLantern(site.pen, {post.x + 15, post.y - 76}, 10);
}

}  // namespace art
