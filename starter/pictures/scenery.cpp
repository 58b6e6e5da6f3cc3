#include <cmath>

#include "pictures/emblems.h"
#include "pictures/pieces.h"

namespace art {

static double chance(unsigned seed) {                       // 0 to 1
  seed = (seed ^ 61) * 2654435769u;
  seed ^= seed >> 15;
  seed *= 2246822519u;
  return (seed >> 8 & 0xFFFF) / 65535.;
}

// A line of hills that ends at the lower edge of the picture.
static Path ridge(double w, double h, double y, double height, unsigned seed) {
  return [=](cairo_t* pen) {
    const double start = chance(seed) * 20;
    cairo_move_to(pen, 0, h);
    for (double x = 0; x <= w + 8; x += 8) {
      const double t = x / w * 6 + start;
      cairo_line_to(pen, x, y - height * (.5 + .3 * std::sin(t) + .22 * std::sin(t * 2.3 + seed) + .05 * std::sin(t * 7)));
    }
    cairo_line_to(pen, w, h);
    cairo_close_path(pen);
  };
}

Picture scenery(const Name& name, int w, int h) {
  Picture p(w, h);
  cairo_t* pen = p.pen();
  const Colour air = mix(name.accent(), jade, .65);
  const bool wide = w > h;
  gradient(pen, box(0, 0, w, h, 0), {mix(air, hex(0xCFE8E4), .55), hex(0xFBE7C0), hex(0xF6C9A0)});
  const Path sun = disc(w * (wide ? .94 : .72), h * .28, h * .07);
  halo(pen, sun, fade(ivory, .5), h * .06);
  fill(pen, sun, hex(0xFFDFA0));
  for (unsigned i = 0; i < 5; ++i) {                        // from the farthest hills to the nearest
    const Colour far = mix(mix(air, hex(0xDDEBDD), .68 - i * .15), night, i * .05);
    gradient(pen, ridge(w, h, h * (.56 + i * .11), h * (.36 - i * .05), name.hash() % 97 + i * 7),
             {far, mix(far, hex(0xFBEBCB), .6), mix(far, ivory, .4)});
    if (i == 2 && wide) emblem(pen, Name("pagoda"), w * .049, h * .64, h * .12);
  }
  for (unsigned i = 0; i < 26; ++i) {                       // petals on the wind
    const double size = (2 + chance(i + 9) * 4) * std::min(1., h / 400.);
    at(pen, {chance(i + 3) * w, chance(i + 77) * h, 1, 1, chance(i) * 360},
       [&] { fill(pen, disc(0, 0, size, 2), fade(hex(0xF08A7A), .7)); });
  }
  return p;
}

}  // namespace art
