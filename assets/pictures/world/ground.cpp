// Draws the ground pixel by pixel. The borders between different grounds are irregular, so that the square cells are not visible.
#include <algorithm>
#include <cmath>

#include "pictures/world/land.h"

namespace art {

// Blends the random values at the four surrounding whole coordinates, so the result stays within
// their range. The curve 3f² - 2f³ is flat at both ends, which hides the grid. Callers divide by
// the size of the pattern in pixels, and use different salts so that patterns don't coincide.
// Rounding with floor keeps negative coordinates continuous.
double smoothNoise(double x, double y, int salt) {
  int ix = static_cast<int>(std::floor(x)), iy = static_cast<int>(std::floor(y));
  double fx = x - ix, fy = y - iy;
  double sx = fx * fx * (3 - 2 * fx), sy = fy * fy * (3 - 2 * fy);
  return mix(mix(stableRandom(ix, iy, salt), stableRandom(ix + 1, iy, salt), sx),
             mix(stableRandom(ix, iy + 1, salt), stableRandom(ix + 1, iy + 1, salt), sx), sy);
}

// Rises from 0 at from to 1 at to, and is constant outside: smoothStep(.3, .5, .4) is .5. The two
// limits must differ, as their difference is the divisor.
static double smoothStep(double from, double to, double value) {
  value = std::clamp((value - from) / (to - from), 0., 1.);
  return value * value * (3 - 2 * value);
}

// Tells how much of a ground there is at a pixel, from 0 to 1, with .5 about at the border. The
// noise first moves the pixel, by up to about 20 in each direction. This shift doesn't depend on
// the ground, so the shares of all kinds add up to 1 and neighbours agree on their border.
double groundShare(const Land& land, Ground ground, double x, double y) {
  x += (smoothNoise(x / 34, y / 34, 1) - .5) * 34 + (smoothNoise(x / 9, y / 9, 2) - .5) * 7;
  y += (smoothNoise(x / 34, y / 34, 3) - .5) * 34 + (smoothNoise(x / 9, y / 9, 4) - .5) * 7;
  // Subtracting .5 puts the centres of the cells at whole numbers, so a centre has the full share.
  // Near x = 0, ix becomes -1, so land is also asked for cells beyond the edge.
  x = x / CELL_SIZE - .5;
  y = y / CELL_SIZE - .5;
  int ix = static_cast<int>(std::floor(x)), iy = static_cast<int>(std::floor(y));
  auto is = [&](int dx, int dy) { return land.ground(ix + dx, iy + dy) == ground ? 1. : 0.; };
  return mix(mix(is(0, 0), is(1, 0), x - ix), mix(is(0, 1), is(1, 1), x - ix), y - iy);
}

static Colour grass(double x, double y) {
  double broad = smoothNoise(x / 150, y / 110, 5), stroke = smoothNoise(x / 16 + y / 60, y / 7, 6);
  return mix(mix(hex(0x7FA552), hex(0xA9BF66), broad), hex(0x6B9850), stroke * .38);
}

static Colour earth(double x, double y) {
  return mix(mix(hex(0xD2B07C), hex(0xE3C795), smoothNoise(x / 90, y / 60, 7)), hex(0xB8925F), smoothNoise(x / 14, y / 6, 8) * .3);
}

static Colour paving(double x, double y) {
  constexpr double SLAB_WIDTH = 36, SLAB_HEIGHT = 22;
  x += (smoothNoise(x / 30, y / 30, 14) - .5) * 5;
  y += (smoothNoise(x / 30, y / 30, 15) - .5) * 4;
  int row = static_cast<int>(std::floor(y / SLAB_HEIGHT));
  // Each row is shifted by its own amount, so that the vertical joints don't line up.
  double along = x / SLAB_WIDTH + stableRandom(static_cast<uint32_t>(row)) * .8;
  double fx = along - std::floor(along), fy = y / SLAB_HEIGHT - row;
  Colour slab = mix(hex(0xD6C8AA), hex(0xE6DABD), stableRandom(static_cast<int>(std::floor(along)), row, 9));
  // Distance in pixels to the nearest edge of the slab: fx = .25 and fy = .5 give min(9, 27, 11,
  // 11) = 9. Below .3 the joint has its full mossy colour, and from 2.4 on the slab is plain.
  double joint = std::min({fx * SLAB_WIDTH, (1 - fx) * SLAB_WIDTH, fy * SLAB_HEIGHT, (1 - fy) * SLAB_HEIGHT});
  Colour worn = mix(slab, hex(0xC2B596), smoothNoise(x / 70, y / 50, 10) * .7);
  double moss = .55 * smoothStep(.6, .8, smoothNoise(x / 60, y / 60, 16)) + .25;
  return mix(mix(worn, hex(0x9DA071), moss), worn, smoothStep(.3, 2.4, joint));
}

static Colour snow(double x, double y) {
  return mix(mix(hex(0xF2F6F7), hex(0xDCE7EE), smoothNoise(x / 120, y / 60, 18)), hex(0xC3D5E2), smoothNoise(x / 40, y / 9, 19) * .45);
}

static Colour ash(double x, double y) {
  return mix(mix(hex(0x6E625F), hex(0x877A72), smoothNoise(x / 90, y / 60, 20)), hex(0x564B4B), smoothNoise(x / 16, y / 8, 21) * .45);
}

static Colour redRock(double x, double y) {
  double layer = smoothNoise(x / 110, y / 22, 24), crack = smoothNoise(x / 18 + y / 50, y / 8, 25);
  return mix(mix(hex(0xA9543A), hex(0xCB7B52), layer), hex(0x7E3A2E), crack * .42);
}

static Colour lava(double x, double y, double deep) {
  double flow = smoothNoise(x / 34 + smoothNoise(x / 40, y / 20, 22) * 2, y / 12, 23);
  return mix(mix(hex(0xB5382B), hex(0xE8702A), smoothStep(.5, 1.0, deep)), hex(0xFFD36B), smoothStep(.55, .85, flow));
}

static Colour water(double x, double y, double deep) {
  Colour body = mix(hex(0x8CCBC0), hex(0x3E8C9C), smoothStep(.5, 1.0, deep));
  double ripple = smoothNoise(x / 26 + smoothNoise(x / 40, y / 20, 12) * 2, y / 6, 13);
  return mix(body, hex(0xD8F0E4), smoothStep(.78, .9, ripple) * .4);
}

static Colour clouds(double x, double y) {
  auto height = [&](double v) { return smoothNoise(x / 120, v / 52, 26) * .6 + smoothNoise(x / 38, v / 17, 27) * .4; };
  // Compares the height 9 pixels further down with the height here. If it is greater there, the
  // slope faces upwards and is lit; a difference of 1/6 already gives full light.
  double lit = std::clamp(.5 + (height(y + 9) - height(y)) * 3, 0., 1.);  // the light comes from above
  return mix(hex(0x86B9DC), mix(hex(0xC9D9EA), hex(0xFFFFFF), lit), smoothStep(.34, .58, height(y)));
}

static Colour poolColour(Ground liquid, double x, double y, double deep) {
  switch (liquid) {
    case Ground::Lava: return lava(x, y, deep);
    case Ground::Clouds: return clouds(x, y);
    default: return water(x, y, deep);
  }
}

static Colour withPool(const Land& land, Ground liquid, Colour shore, double x, double y) {
  double share = groundShare(land, liquid, x, y);
  // Only a shortcut: the blends at the end start at shares of .36 and .49, so the shore would come
  // out unchanged. Keep this limit below them.
  if (share < .3) return shore;
  bool isLava = liquid == Ground::Lava;
  double bankHeight = liquid == Ground::Clouds ? 30 : 13;
  // Looks up the screen by the height of the bank. If the pixel there is still land, this one
  // belongs to the bank below the far shore and not to the surface.
  double above = groundShare(land, liquid, x, y - bankHeight);
  Colour body = poolColour(liquid, x, y, share);
  Colour foam = isLava ? hex(0xFFE08A) : hex(0xF3FBEF);
  Colour pool = mix(foam, body, mix(.25, 1, smoothStep(.51, .57, share)));              // foam at the shore
  if (above < .5) pool = mix(hex(0x9A7A50), hex(0x6E5138), smoothStep(.3, .5, above));  // the bank behind the pool
  // From the outside inwards: the rim fades in up to 80 percent between .36 and .5, then the pool
  // covers it between .49 and .515.
  return mix(mix(shore, isLava ? hex(0x8A3F2C) : hex(0xD9C48E), smoothStep(.36, .5, share) * .8), pool, smoothStep(.49, .515, share));
}

Colour groundAt(const Land& land, double x, double y) {
  // For skipping the kinds of ground that do not occur near this cell.
  int cellX = static_cast<int>(x / CELL_SIZE), cellY = static_cast<int>(y / CELL_SIZE);
  // Grass is the base and has no test of its own. Each later ground is painted over the earlier
  // ones, so the order of these steps decides what covers what at a border.
  Colour c = grass(x, y);
  // Red rock is already solid at a share of .15, so it reaches far into the neighbouring cells,
  // beneath the grounds that follow.
  if (land.isNear(Ground::RedRock, cellX, cellY)) c = mix(c, redRock(x, y), smoothStep(0, .15, groundShare(land, Ground::RedRock, x, y)));
  if (land.isNear(Ground::Earth, cellX, cellY)) {
    double share = groundShare(land, Ground::Earth, x, y);
    // The ground beside the earth darkens by up to 20 percent before the earth itself begins at
    // .44.
    c = mix(dim(c, smoothStep(.2, .45, share) * .2), earth(x, y), smoothStep(.44, .54, share));
  }
  if (land.isNear(Ground::Paved, cellX, cellY)) {
    double share = groundShare(land, Ground::Paved, x, y);
    c = mix(mix(c, hex(0x8C8A5C), smoothStep(.25, .45, share) * .55), paving(x, y), smoothStep(.46, .51, share));
  }
  if (land.isNear(Ground::Snow, cellX, cellY)) c = mix(c, snow(x, y), smoothStep(.44, .54, groundShare(land, Ground::Snow, x, y)));
  if (land.isNear(Ground::Ash, cellX, cellY)) c = mix(c, ash(x, y), smoothStep(.44, .54, groundShare(land, Ground::Ash, x, y)));
  for (Ground liquid : {Ground::Water, Ground::Clouds, Ground::Lava})
    if (land.isNear(liquid, cellX, cellY)) c = withPool(land, liquid, c, x, y);
  return c;
}

}  // namespace art
