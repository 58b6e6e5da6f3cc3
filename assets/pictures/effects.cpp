/*
 * Paints the animated effects of the game, each as a function that draws one moment of a film
 * around the origin. The table in films() ties a number and a picture size to such a function,
 * directly or through a small lambda that fixes its colours and signs. The time t runs from 0
 * towards 1 over the film. No function keeps state between calls: scattered positions come from
 * noise(), so the same t gives the same picture, and a particle keeps its own place or path from
 * frame to frame.
 */
#include "pictures/effects.h"

#include <cmath>
#include <numbers>
#include <string>

#include "pictures/emblems.h"
#include "pictures/forge.h"
#include "pictures/home.h"

namespace art {

namespace {

using std::numbers::pi;
// This white is a warm cream. drawSnowstorm spells out 0xFFFFFF because it wants a pure one.
constexpr Colour white = hex(0xFFF8E6), spark = hex(0xFFE9A8), ember = hex(0xF08A3C);

// Gives 0 at t 0, 1 at t .5 and 0 again at t 1. An opacity multiplied by it starts and ends
// invisible, which also hides jumps when a film starts over.
double pulse(double t) { return std::sin(t * pi); }         // rises and falls once
double easeOut(double t) { return 1 - (1 - t) * (1 - t); }  // fast at first
// Turns a whole number into a scattered but fixed value from 0 up to 1. Adding 100000 keeps the
// sum positive, since the sine term lies within 43759 of zero and fmod would keep a minus sign.
// noise(0) is 0. Callers add offsets such as 20 or 50 to get independent values for the same
// particle.
double noise(int i) { return std::fmod(std::sin(i * 12.9898) * 43758.5453 + 100000, 1.); }

void drawGlow(cairo_t* pen, double x, double y, double r, Colour colour) {
  // Callers pass radii that shrink to nothing, such as r * .5 * (1 - t) in drawBurst, which is 0
  // at t 1.
  if (r <= 0) return;
  cairo_pattern_t* light = cairo_pattern_create_radial(x, y, 0, x, y, r);
  cairo_pattern_add_color_stop_rgba(light, 0, colour.r, colour.g, colour.b, colour.a);
  // The light drops to 40% before the middle of the radius and then runs out slowly, so that the
  // glow has a bright core and no visible rim.
  cairo_pattern_add_color_stop_rgba(light, .45, colour.r, colour.g, colour.b, colour.a * .4);
  cairo_pattern_add_color_stop_rgba(light, 1, colour.r, colour.g, colour.b, 0);
  cairo_set_source(pen, light);
  cairo_arc(pen, x, y, r, 0, 2 * pi);
  cairo_fill(pen);
  cairo_pattern_destroy(light);
}

void drawRing(cairo_t* pen, double rx, double ry, Colour colour, double width) {
  // Growing rings start with radius 0 at t 0, where there is nothing to draw.
  if (rx <= 0 || ry <= 0) return;
  // A line three times as wide and much fainter lies beneath the ring and makes it seem to glow.
  drawLine(pen, disc(0, 0, rx, ry), fade(colour, .3), width * 3);
  drawLine(pen, disc(0, 0, rx, ry), colour, width);
}

// A streak of light that is thick in the middle and pointed at both ends.
void drawStreak(cairo_t* pen, double r, double from, double to, double thick, Colour colour) {
  Path shape = [=](cairo_t* c) {
    cairo_new_path(c);
    constexpr int STEP_COUNT = 24;
    // The first pass follows the outer edge from one end to the other, the second returns along
    // the inner edge. The sine makes the thickness 0 at both ends, so the edges meet in points.
    // With r 88 and thick 20, the middle reaches from 68 to 95.
    for (int side = 0; side < 2; ++side)
      for (int i = 0; i <= STEP_COUNT; ++i) {
        double share = static_cast<double>(side ? STEP_COUNT - i : i) / STEP_COUNT;
        double angle = from + (to - from) * share;
        double reach = r + (side ? -1 : .35) * thick * std::sin(share * pi);
        cairo_line_to(c, std::cos(angle) * reach, std::sin(angle) * reach);
      }
    cairo_close_path(c);
  };
  // fade already multiplies by the colour's opacity, so the halo depends on its square: an opacity
  // of .8 gives .5 * .8 * .8 = .32. The halo thus vanishes sooner than the streak itself.
  drawHalo(pen, shape, fade(colour, .5 * colour.a), 7);
  fillGradient(pen, shape, {lighten(colour, .7), colour});
}

void drawSparks(cairo_t* pen, int count, double reach, double t, Colour colour, double size = 7) {
  for (int i = 0; i < count; ++i) {
    // The noise moves a spark only within its own slice of the circle, so the sparks look
    // irregular but never leave a large gap or gather on one side.
    double angle = 2 * pi * (i + noise(i)) / count;
    // Sparks end between 55% and 100% of the reach. On the way they shrink to a fifth of their
    // size and fade out.
    double distance = reach * easeOut(t) * (.55 + .45 * noise(i + 50));
    fillPath(pen, star(std::cos(angle) * distance, std::sin(angle) * distance, size * (1 - t * .8), size * .3 * (1 - t * .8), 4),
             fade(colour, 1 - t * t));
  }
}

void drawBurst(cairo_t* pen, double r, double t, Colour colour) {
  // The coloured glow grows while the white core shrinks, so the light seems to move outwards. All
  // parts have faded out at t 1.
  drawGlow(pen, 0, 0, r * (.4 + .6 * easeOut(t)), fade(colour, 1 - t));
  drawGlow(pen, 0, 0, r * .5 * (1 - t), fade(white, 1 - t));
  drawRing(pen, r * .8 * easeOut(t), r * .8 * easeOut(t), fade(lighten(colour, .4), 1 - t), 3 * (1 - t) + .5);
  drawSparks(pen, 9, r * .95, t, lighten(colour, .5));
}

// An emblem that quickly grows to its full size, shines and fades.
void drawAward(cairo_t* pen, const char* sign, double t, Colour colour) {
  // The emblem starts at 34 units, overshoots to about 85 at t .2 and settles at 74 from t .3 on.
  double size = 74 * std::min(1., .4 + t * 3) * (t < .3 ? 1.15 : 1);
  // Full strength until t .75, then a straight fall to 0 at t 1; both formulas give 1 at .75, so
  // there is no jump.
  double strength = t < .75 ? 1 : (1 - t) * 4;
  drawGlow(pen, 0, 0, 90 * pulse(t), fade(colour, .8));
  for (int i = 0; i < 10; ++i)
    drawAt(pen, {0, 0, 1, 1, i * 36 + t * 40},
           [&] { fillGradient(pen, outline("M-5 -86 L5 -86 L1 -20 L-1 -20Z"), {fade(spark, 0), fade(spark, .7 * pulse(t))}); });
  // drawEmblem takes no opacity. Drawing it into a group first lets the finished emblem fade as
  // one image, without its overlapping parts showing through each other.
  cairo_push_group(pen);
  drawEmblem(pen, Name(sign), 0, 0, size);
  cairo_pop_group_to_source(pen);
  cairo_paint_with_alpha(pen, strength);
  drawSparks(pen, 8, 88, t, spark, 9);
}

void drawTap(cairo_t* pen, double t) {
  // The cube delays the fading: at t .5 the opacity is still .875.
  double left = 1 - t * t * t;
  drawAt(pen, {0, 0, 1, .5}, [&] { drawGlow(pen, 0, 0, 34, fade(white, .5 * left)); });
  // The jade ring is wider than the white one with the same radii, so it shows as a thin border on
  // both sides. It must be drawn first.
  drawRing(pen, 10 + 26 * easeOut(t), 5 + 13 * easeOut(t), fade(jade, left), 4.4);
  drawRing(pen, 10 + 26 * easeOut(t), 5 + 13 * easeOut(t), fade(white, left), 1.8);
  drawRing(pen, 4 + 12 * easeOut(t), 2 + 6 * easeOut(t), fade(white, left), 2.4);
}

void drawLevelUp(cairo_t* pen, double t) {
  // The ground line below the origin, from which the ring, the columns and the stars rise.
  double y = 96;
  drawAt(pen, {0, y, 1, .4}, [&] {
    drawGlow(pen, 0, 0, 78, fade(gold, pulse(t)));
    drawRing(pen, 66 * easeOut(t), 66 * easeOut(t), fade(spark, 1 - t), 4);
  });
  for (int i = -2; i <= 2; ++i) {
    // The columns get lower towards the sides: 190 in the middle, then 164 and 138. They reach
    // full height at about t .45.
    double height = (190 - 26 * std::abs(i)) * std::min(1., t * 2.2), x = i * 21;
    fillGradient(pen, box(x - 7, y - height, 14, height, 7), {fade(spark, 0), fade(spark, .75 * pulse(t)), fade(gold, .2 * pulse(t))});
  }
  for (int i = 0; i < 12; ++i) {
    // The noise gives each star its own starting phase, and fmod sends it back to the ground when
    // it reaches the top. pulse(rise) is 0 at both ends, so the jump back can't be seen.
    double rise = std::fmod(t * 1.3 + noise(i), 1.);
    fillPath(pen, star((noise(i + 9) - .5) * 116, y - rise * 190, 6, 2, 4), fade(white, pulse(rise) * pulse(t)));
  }
}

void drawGate(cairo_t* pen, double t) {
  drawAt(pen, {0, 0, .62, 1}, [&] {
    drawGlow(pen, 0, 0, 96, fade(azure, .9));
    drawGlow(pen, 0, 0, 60, fade(brighten(azure), .8));
    for (int arm = 0; arm < 6; ++arm)
      for (int turn = 0; turn < 2; ++turn) {
        // Over the film the outer arms turn by 1/6 of a circle, one arm's distance, and the inner
        // ones turn back by 1/3, two distances. The end thus matches the start; other fractions
        // must keep to whole distances.
        double start = 2 * pi * (arm / 6. + (turn ? -t / 3 : t / 6));
        drawStreak(pen, turn ? 46 : 76, start, start + .95, 5, fade(turn ? white : brighten(azure), .8));
      }
    drawRing(pen, 86, 86, fade(brighten(azure), .8), 3);
  });
}

void drawLoading(cairo_t* pen, double t) {
  for (int i = 0; i < 8; ++i) {
    // The ring makes one full turn per film, so it repeats without a seam. The share rises from
    // 1/8 to 1 along the eight lights, which makes the last one the bright head.
    double angle = 2 * pi * (i / 8. + t), share = (i + 1) / 8.;
    drawGlow(pen, 24 * std::cos(angle), 24 * std::sin(angle), 9, fade(spark, share));
    fillPath(pen, disc(24 * std::cos(angle), 24 * std::sin(angle), 2 + 3 * share), fade(gold, share));
  }
}

// A light that runs around an icon.
void drawRunningLight(cairo_t* pen, double t, double half, Colour colour, bool round = false) {
  Path frame = round ? disc(0, 0, half) : box(-half, -half, 2 * half, 2 * half, half * .3);
  drawLine(pen, frame, fade(colour, .25 + .2 * pulse(t)), half * .16);
  for (int i = 0; i < 12; ++i) {
    // Even and odd i form two lights on opposite sides. i / 2 is a whole number from 0 to 5 and
    // places the tail, each step .09 radians behind the last. Half a turn per film is enough,
    // because the two lights then swap places.
    double angle = 2 * pi * (t / 2 + i % 2 / 2.) + i / 2 * -.09;
    // On a square, dividing by the larger of cosine and sine moves the point from the circle out
    // to the edge: at 45 degrees the distance is about 1.41 times half. The rounding of the
    // frame's corners is not followed.
    double distance = round ? half : half / std::max(std::abs(std::cos(angle)), std::abs(std::sin(angle)));
    drawGlow(pen, distance * std::cos(angle), distance * std::sin(angle), half * .3, fade(i < 2 ? white : colour, .9 - i / 2 * .14));
  }
}

void drawButtonLight(cairo_t* pen, double t) {
  Path rim = box(-64, -23, 128, 46, 8);
  drawLine(pen, rim, fade(brighten(gold), .3 + .2 * pulse(t)), 8);
  drawLine(pen, rim, fade(white, .55 + .35 * pulse(t)), 2);
}

void drawTurningRays(cairo_t* pen, double t) {
  drawGlow(pen, 0, 0, 90, fade(brighten(gold), .7));
  // The rays turn by 30 degrees per film, exactly the distance between two of twelve, so the film
  // repeats smoothly.
  for (int i = 0; i < 12; ++i)
    drawAt(pen, {0, 0, 1, 1, (i + t) * 30}, [&] { fillPath(pen, star(0, -58, 50, 6, 2), fade(brighten(gold), .55)); });
}

void drawAura(cairo_t* pen, double t, Colour colour) {
  drawAt(pen, {0, 0, 1, .45}, [&] {
    drawGlow(pen, 0, 0, 70, fade(colour, .4 + .15 * pulse(t)));
    drawRing(pen, 58, 58, fade(brighten(colour), .8), 3);
    // Six streaks move on by one place per film, which again closes the loop.
    for (int i = 0; i < 6; ++i) drawStreak(pen, 46, 2 * pi * (i + t) / 6, 2 * pi * (i + t) / 6 + .7, 7, fade(brighten(colour), .8));
  });
}

// The light behind the number that says how much combat power a VIP level's gift adds.
void drawSoftLight(cairo_t* pen, double t) {
  drawAt(pen, {0, 0, 1, .5}, [&] {
    drawGlow(pen, 0, 0, 72, fade(brighten(gold), .5 + .2 * pulse(t)));
    drawGlow(pen, 0, 0, 44, fade(white, .35 + .15 * pulse(t)));
  });
}

void drawGlint(cairo_t* pen, const char* sign, double t) {
  drawGlow(pen, 0, 0, 24, fade(gold, .55 + .3 * pulse(t)));
  drawEmblem(pen, Name(sign), 0, 0, 30);
  // The sparkle crosses the sign from left to right and is largest halfway.
  fillPath(pen, star(-9 + 18 * t, -8, 8 * pulse(t), 1.6, 4), white);
}

void drawSwing(cairo_t* pen, double t, Colour colour, bool away) {
  // The front of the streak starts ahead, at about -.19 radians, and arrives at 1.5 before the
  // film is half over. The rear starts slowly from -1.5 and only gets to .7, so the streak first
  // stretches and then shortens behind the blow.
  double end = -1.5 + 3 * easeOut(std::min(1., t * 1.6 + .25)), start = -1.5 + 2.2 * t * t;
  // The vertical scale flattens the circle into an arc seen from above at a slant; its minus sign
  // mirrors the swing for a blow in the other direction.
  drawAt(pen, {0, 0, 1, away ? -.5 : .5}, [&] { drawStreak(pen, 88, start, end, 20 * (1 - t * .6), fade(colour, 1 - t * t)); });
}

// The string of a bow that springs back after a shot.
void drawBowstring(cairo_t* pen, double t) {
  double left = 1 - t * t;
  drawGlow(pen, 34, 0, 26 * left, fade(brighten(leaf), .8 * left));
  // The narrow horizontal scale turns the circle into a tall ellipse, which widens as it moves to
  // the right and thins out.
  drawAt(pen, {34 + 30 * easeOut(t), 0, .35, 1},
         [&] { drawRing(pen, 12 + 20 * easeOut(t), 12 + 20 * easeOut(t), fade(white, left), 3 * left); });
}

void drawSlash(cairo_t* pen, double t) {
  Path cut = outline("M-70 38 Q0 -14 72 -42 Q6 10 -70 38Z");
  drawBurst(pen, 52, t, ember);
  // The cut is stretched to the right while its left tip stays at -70: at scale .4 the tip lies at
  // -28, and the shift of -42 restores it. Change both expressions together. Full length is
  // reached at t .2.
  drawAt(pen, {-70 * (1 - std::min(1., t * 3 + .4)), 0, std::min(1., t * 3 + .4), 1}, [&] {
    drawHalo(pen, cut, fade(spark, .6 * (1 - t)), 8);
    fillPath(pen, cut, fade(white, 1 - t * t));
  });
}

void drawFlame(cairo_t* pen, double t) {
  // Runs from the tail to the head, so that the brighter, larger glows in front cover the smaller
  // ones. The sway grows with i and is 0 at the head, which keeps the point of the flame steady.
  for (int i = 7; i >= 0; --i) {
    double sway = 5 * std::sin(2 * pi * t + i);
    Colour tongue = i < 5 ? ember : vermilion;
    drawGlow(pen, 16 - i * 9, sway * i / 7, 24 - i * 2.2, fade(i < 2 ? spark : tongue, .95 - i * .09));
  }
  drawGlow(pen, 20, 0, 12, white);
}

// The arrow looks the same at all times, so t has no name, but the parameter must stay:
// drawFalling takes a function of this form.
void drawArrow(cairo_t* pen, double) {
  fillGradient(pen, outline("M-78 -3 L20 -3 L20 3 L-78 3Z"), {fade(spark, .1), fade(spark, .6), fade(spark, .1)});
  drawParts(pen, "w B-20 -2 50 4 1; s M28 -7 L46 0 L28 7Z; i M-22 -6 L-12 -2 L-12 2 L-22 6Z", steel, 2.5);
}

void drawVolley(cairo_t* pen, double t) {
  // i * i is 1 for both outer arrows, so they lie at height 7 and the middle one at -7.
  for (int i : {-1, 0, 1}) drawAt(pen, {i * 52., i * i * 14. - 7, .7, .7}, [&] { drawArrow(pen, t); });
}

void drawLightSword(cairo_t* pen, double) {
  Path blade = outline("M-70 0 L-20 -6 L34 -5 L50 0 L34 5 L-20 6Z");
  drawHalo(pen, blade, fade(brighten(azure), .6), 9);
  fillGradient(pen, blade, {fade(brighten(azure), .2), white, brighten(azure)});
  fillPath(pen, box(-24, -14, 6, 28, 2), spark);
}

void drawIcicle(cairo_t* pen, double) {
  Path shard = outline("M-62 0 L-8 -9 L24 -7 L50 0 L20 8 L-16 6Z");
  drawHalo(pen, shard, fade(azure, .5), 8);
  fillGradient(pen, shard, {fade(brighten(azure), .3), brighten(azure), white});
  fillPath(pen, outline("M-30 -1 L-8 -9 L24 -7 L50 0Z"), fade(white, .7));
}

// Ice crystals that shoot up around the target and melt.
void drawFrost(cairo_t* pen, double t) {
  double left = 1 - t * t * t, height = easeOut(std::min(1., t * 3 + .3));
  drawGlow(pen, 0, 10, 56, fade(brighten(azure), .7 * left));
  // The order runs from the outermost crystals to the upright one, which therefore stands in
  // front.
  for (double lean : {-52., 52., -27., 27., 0.})
    drawAt(pen, {lean * .6, 40 - std::abs(lean) * .15, .72, .72 * height * (1 - std::abs(lean) / 110), lean * .7}, [&] {
      fillGradient(pen, outline("M-11 0 L-13 -52 L0 -92 L13 -52 L11 0Z"), {fade(white, .9 * left), fade(brighten(azure), .65 * left)});
      // A darker right half gives the crystal a second facet.
      fillPath(pen, outline("M0 0 L0 -92 L13 -52 L11 0Z"), fade(azure, .45 * left));
    });
  drawSparks(pen, 8, 60, t, white);
}

// A blow that shakes the ground and throws up stones.
void drawQuake(cairo_t* pen, double t) {
  double left = 1 - t * t;
  drawAt(pen, {0, 34, 1, .45}, [&] {
    drawGlow(pen, 0, 0, 84 * easeOut(t), fade(spark, .8 * left));
    for (double reach : {78., 48.}) drawRing(pen, reach * easeOut(t), reach * easeOut(t), fade(lighten(stone, .6), left), 7 * left);
  });
  for (int i = 0; i < 9; ++i) {
    // pulse takes each stone up by 45 to 90 units and back to the ground at 30. Meanwhile the row
    // spreads: the outermost stones go from 28 to 68 units away from the middle.
    double x = (i - 4) * (7 + 10 * t), y = 30 - (45 + 45 * noise(i)) * pulse(t);
    double size = 3.5 + 3.5 * noise(i + 20);
    drawAt(pen, {x, y, size, size, i * 50 + t * 120},
           [&] { fillPath(pen, outline("M-1 -.6 L.2 -1 L1 -.3 L.7 .8 L-.6 .9Z"), fade(i % 2 ? stone : mix(stone, walnut, .6), left)); });
  }
}

// Something that falls from above and bursts on the ground. `draw` draws it while it falls.
void drawFalling(cairo_t* pen, double t, void (*draw)(cairo_t* pen, double t), double size, double reach, Colour colour) {
  // The thing starts 120 units up and lands at t .625. The pictures used here point to the right,
  // so a turn of 90 degrees makes them point downwards.
  drawAt(pen, {0, -120 + 120 * std::min(1., t * 1.6), size, size, 90}, [&] {
    if (t < .65) draw(pen, t);
  });
  // The burst begins just before the falling thing disappears at .65, so there is no empty frame
  // between them. Its own time is stretched to run from 0 to 1 over the remaining 40%.
  if (t > .6) drawBurst(pen, reach, (t - .6) / .4, colour);
}

void drawWhirl(cairo_t* pen, double t) {
  drawAt(pen, {0, 0, 1, .5}, [&] {
    for (int i = 0; i < 5; ++i)
      drawStreak(pen, 84 - i * 11, 2 * pi * (i / 5. + t * 1.5), 2 * pi * (i / 5. + t * 1.5) + 2.3, 13,
                 fade(i % 2 ? white : steel, pulse(t)));
  });
}

void drawThunder(cairo_t* pen, double t) {
  // Two flashes at full strength, up to .15 and between .35 and .5, interrupt the steady fading
  // and make the lightning flicker.
  double strength = t < .15 || (t > .35 && t < .5) ? 1 : 1 - t;
  // A new bolt appears after each sixth of the film.
  int kind = static_cast<int>(t * 6);
  Path bolt = [kind](cairo_t* c) {
    cairo_new_path(c);
    // A bolt has nine points, so kind * 9 gives each bolt its own noise values. The last point is
    // fixed at x 0 and height 0, so that it always strikes the origin, where the burst is drawn.
    for (int i = 0; i <= 8; ++i) cairo_line_to(c, (noise(i + kind * 9) - .5) * (i == 8 ? 0 : 44), -170 + i * 21.25);
  };
  drawLine(pen, bolt, fade(azure, .5 * strength), 20);
  drawLine(pen, bolt, fade(brighten(azure), .8 * strength), 8);
  drawLine(pen, bolt, fade(white, strength), 3);
  drawBurst(pen, 46, t, azure);
}

void drawBell(cairo_t* pen, double t) {
  Path shape = outline("M-52 70 Q-58 -70 0 -84 Q58 -70 52 70 Q0 88 -52 70Z");
  fillGradient(pen, shape, {fade(spark, .55 * pulse(t)), fade(gold, .12 * pulse(t)), fade(gold, .5 * pulse(t))});
  drawLine(pen, shape, fade(spark, pulse(t)), 3);
  // The ring climbs through the bell from 60 to -70 and changes its width to follow the walls. The
  // argument of pulse stays between .2 and .9, which keeps the value under the root positive.
  drawAt(pen, {0, 60 - 130 * t, 1, .25}, [&] { drawRing(pen, 52 * std::sqrt(pulse(t * .7 + .2)), 52, fade(white, pulse(t)), 4); });
}

void drawHealing(cairo_t* pen, double t) {
  drawAt(pen, {0, 70, 1, .4}, [&] {
    drawGlow(pen, 0, 0, 62, fade(leaf, pulse(t)));
    drawRing(pen, 52 * easeOut(t), 52 * easeOut(t), fade(brighten(leaf), 1 - t), 4);
  });
  for (int i = 0; i < 9; ++i) {
    double rise = std::fmod(t + noise(i), 1.), x = (noise(i + 20) - .5) * 86;
    double y = 70 - rise * 130, arm = 4 + 5 * noise(i + 40);
    // Each cross fades in and out over its own rise. The second factor fades them all at the
    // film's ends but is 1 from t 1/6 to 5/6, so it doesn't dim the main part.
    Colour colour = fade(i % 2 ? brighten(leaf) : white, pulse(rise) * std::min(1., 2 * pulse(t)));
    fillPath(pen, box(x - arm, y - arm * .3, 2 * arm, arm * .6, 1), colour);
    fillPath(pen, box(x - arm * .3, y - arm, arm * .6, 2 * arm, 1), colour);
  }
}

void drawClaws(cairo_t* pen, double t) {
  for (int i = -1; i <= 1; ++i)
    drawAt(pen, {i * 17., i * 5., 1, 1, 20}, [&] {
      fillGradient(pen, outline("M6 -42 Q14 0 -6 42 Q2 0 6 -42Z"), {fade(white, 1 - t), fade(vermilion, 1 - t * t)});
      drawLine(pen, outline("M6 -42 Q14 0 -6 42 Q2 0 6 -42Z"), fade(vermilion, .5 * (1 - t)), 5);
    });
}

// The trail of a hero's steps: a wreath of petals, crystals, leaves or rays, drawn at half its size, because the client doubles it.
void drawTrail(cairo_t* pen, double t, Colour colour, const char* petal, int count) {
  // The wreath opens from half to full size in the first quarter of the film and then only turns
  // and fades.
  double size = .5 + .5 * easeOut(std::min(1., t * 4));
  drawAt(pen, {0, 0, size, size * .55}, [&] {
    drawGlow(pen, 0, 0, 17, fade(colour, .45 * (1 - t)));
    for (int i = 0; i < count; ++i)
      drawAt(pen, {0, 0, 1, 1, i * 360. / count + t * 40},
             [&] { fillGradient(pen, outline(petal), {fade(white, .9 * (1 - t)), fade(colour, 1 - t)}); });
  });
}

void drawShining(cairo_t* pen, double t, double reach, Colour colour) {
  drawGlow(pen, 0, 0, reach, fade(colour, .5 + .25 * pulse(t)));
  for (int i = 0; i < 10; ++i)
    drawAt(pen, {0, 0, reach / 86, reach / 86, (i + t) * 36},
           [&] { fillGradient(pen, outline("M-7 -84 L7 -84 L1 -20 L-1 -20Z"), {fade(spark, 0), fade(spark, .8)}); });
}

void drawTwinkling(cairo_t* pen, double t) {
  for (int i = 0; i < 7; ++i) {
    // Each star has its own phase and has shrunk to nothing when that phase wraps, so it twinkles
    // without a jump.
    double size = 10 * pulse(std::fmod(t + noise(i), 1.));
    fillPath(pen, star((noise(i + 30) - .5) * 150, (noise(i + 60) - .5) * 130, size, size * .25, 4), white);
  }
}

void drawRockingBox(cairo_t* pen, double t, int quality) {
  // Both the lift and the tilt are 0 at the start and the end, so the box comes to rest where it
  // began.
  drawAt(pen, {0, -3 * pulse(t), 1, 1, 2.5 * std::sin(2 * pi * t)}, [&] { drawTreasureBox(pen, quality); });
}

void drawPointer(cairo_t* pen, double t) {
  double push = 8 * pulse(t);
  drawRing(pen, 16 + 14 * t, 16 + 14 * t, fade(spark, 1 - t), 3);
  // The share .7 is about the tangent of 35 degrees, so the tilted hand moves along its own
  // length, away from the ring and back. Change it together with the angle.
  drawAt(pen, {push * .7, push, 1, 1, -35}, [&] {
    drawParts(
        pen,
        "e M-8 8 Q-8 0 0 0 Q8 0 8 8 L8 34 Q24 34 26 44 L24 66 Q20 76 8 76 L-4 76 Q-12 74 -16 64 L-24 46 Q-20 38 -8 48Z; j B-12 74 32 14 3",
        jade, 4);
  });
}

// Snow that a storm drives across the whole screen. The flakes repeat in squares, and move by one square, so that the film has no seam.
void drawSnowstorm(cairo_t* pen, double t) {
  constexpr double WIDTH = 480, HEIGHT = 330;
  struct Layer {
    int flakes;
    double side, size;
  };
  for (Layer layer : {Layer{20, 90, 1}, Layer{16, 150, 2}})
    for (int i = 0; i < layer.flakes; ++i)
      for (double x = -WIDTH / 2 + std::fmod(noise(i) - t + 1, 1.) * layer.side; x < WIDTH / 2; x += layer.side)
        for (double y = -HEIGHT / 2 + std::fmod(noise(i + 50) + t, 1.) * layer.side; y < HEIGHT / 2; y += layer.side) {
          // Measures the distance to the nearest edge as a share, 0 at the edge and 1 in the
          // middle. Multiplied by 5, it fades flakes only in the outer fifth: at x 216 the share
          // is .1 and the strength .5.
          double fromEdge = 1 - std::max(std::abs(x) * 2 / WIDTH, std::abs(y) * 2 / HEIGHT);
          double strength = std::min(1., fromEdge * 5);
          // A bluish copy, slightly shifted, goes beneath each flake so that it can be seen on
          // light ground too.
          fillPath(pen, disc(x + .5, y + .7, layer.size), fade(azure, .5 * strength));
          fillPath(pen, disc(x, y, layer.size), fade(hex(0xFFFFFF), .95 * strength));
        }
}

// Stars that circle above a dazed head.
void drawDaze(cairo_t* pen, double t) {
  constexpr int STAR_COUNT = 5;
  drawRing(pen, 50, 13, fade(spark, .35), 2);
  for (int i = 0; i < STAR_COUNT; ++i) {
    // The stars move on by one place per film, which closes the loop.
    double angle = 2 * pi * (i + t) / STAR_COUNT, size = 12 + 3 * std::sin(angle);  // nearer ones are larger
    Path shape = star(50 * std::cos(angle), 13 * std::sin(angle), size, size * .45, 5);
    drawHalo(pen, shape, fade(ember, .7), 5);
    fillGradient(pen, shape, {white, brighten(gold)});
  }
}

// A place on the ground that will be struck soon.
void drawDangerMark(cairo_t* pen, double t) {
  constexpr double RADIUS_X = 116, RADIUS_Y = 74;
  fillPath(pen, disc(0, 0, RADIUS_X, RADIUS_Y), fade(vermilion, .2 + .12 * pulse(t)));
  // The inner ring grows with t and meets the outer one when the film ends, so it shows how the
  // time runs out.
  drawRing(pen, RADIUS_X * t, RADIUS_Y * t, fade(ember, .9 - .5 * t), 3);
  drawRing(pen, RADIUS_X, RADIUS_Y, fade(brighten(vermilion), .9), 3);
}

// The only place that will not be struck: a pool of light, as beneath a lamp.
void drawRefugeMark(cairo_t* pen, double t) {
  constexpr double RADIUS_X = 112, RADIUS_Y = 71;
  fillPath(pen, disc(0, 0, RADIUS_X, RADIUS_Y), fade(brighten(gold), .4 + .2 * pulse(t)));
  // Here the ring closes in from the rim to the middle, the opposite of drawDangerMark, so the two
  // marks differ in movement as well as colour.
  drawRing(pen, RADIUS_X * (1 - t), RADIUS_Y * (1 - t), fade(brighten(leaf), .9), 4);
  drawRing(pen, RADIUS_X, RADIUS_Y, brighten(leaf), 6);
}

}  // namespace

const std::vector<Film>& films() {
  // Built on the first call and shared by all later ones. The numbers are not in ascending order,
  // for 11500 stands before 87, so a lookup can't rely on sorting. The lambdas capture nothing and
  // only fix the extra arguments of the shared drawing functions. A new row must be large enough
  // for its drawing: the rim of drawDangerMark reaches 116 by 74 units from the middle and fits
  // into 260 by 170.
  static const std::vector<Film> FILMS = {
      {1, 10, 80, 48, drawTap},
      {2, 10, 170, 240, drawLevelUp},
      {5, 8, 140, 200, drawGate},
      {6, 10, 190, 190, [](cairo_t* pen, double t) { drawAward(pen, "scroll", t, brighten(azure)); }},
      {7, 10, 190, 190, [](cairo_t* pen, double t) { drawAward(pen, "star", t, gold); }},
      {8, 8, 80, 80, drawLoading},
      {12, 8, 27, 27, [](cairo_t* pen, double t) { drawRunningLight(pen, t, 10.5, brighten(violet)); }},
      {13, 8, 27, 27, [](cairo_t* pen, double t) { drawRunningLight(pen, t, 10.5, brighten(gold)); }},
      {14, 8, 27, 27, [](cairo_t* pen, double t) { drawRunningLight(pen, t, 10.5, hex(0xFF6E9C)); }},
      {15, 8, 27, 27, [](cairo_t* pen, double t) { drawRunningLight(pen, t, 10.5, hex(0xFF7A5C)); }},
      {17, 6, 190, 190, [](cairo_t* pen, double t) { drawAward(pen, "cross", t, vermilion); }},
      {18, 6, 190, 190, [](cairo_t* pen, double t) { drawAward(pen, "tick", t, leaf); }},
      {23, 8, 100, 32, [](cairo_t* pen, double t) { drawHalo(pen, box(-41, -9, 82, 18, 4), fade(gold, .15 + .4 * pulse(t)), 6); }},
      {25, 8, 80, 80, [](cairo_t* pen, double t) { drawShining(pen, t, 38, gold); }},
      {26, 8, 170, 170, [](cairo_t* pen, double t) { drawBurst(pen, 82, t, gold); }},
      {35, 10, 190, 190, [](cairo_t* pen, double t) { drawAward(pen, "star", t, ember); }},
      {75, 8, 100, 100, [](cairo_t* pen, double t) { drawRunningLight(pen, t, 37, brighten(gold), true); }},
      {11500, 8, 90, 90, [](cairo_t* pen, double t) { drawCrop(pen, t); }},
      {11501, 8, 90, 90, [](cairo_t* pen, double t) { drawCrop(pen, t, "灵草"); }},
      {11502, 8, 90, 90, [](cairo_t* pen, double t) { drawCrop(pen, t, "仙桃"); }},
      {11503, 8, 90, 90, [](cairo_t* pen, double t) { drawCrop(pen, t, "雪莲"); }},
      {11504, 8, 90, 90, [](cairo_t* pen, double t) { drawCrop(pen, t, "朱果"); }},
      {11505, 8, 90, 90, [](cairo_t* pen, double t) { drawCrop(pen, t, "紫叶草"); }},
      {11506, 8, 90, 90, [](cairo_t* pen, double t) { drawCrop(pen, t, "金桃"); }},
      {11507, 8, 90, 90, [](cairo_t* pen, double t) { drawCrop(pen, t, "九色莲"); }},
      {87, 8, 190, 190, [](cairo_t* pen, double t) { drawShining(pen, t, 92, gold); }},
      {88, 8, 180, 160, drawTwinkling},
      {89, 8, 140, 140, [](cairo_t* pen, double t) { drawRockingBox(pen, t, 5); }},
      {90, 8, 140, 140, [](cairo_t* pen, double t) { drawRockingBox(pen, t, 4); }},
      {91, 8, 140, 140, [](cairo_t* pen, double t) { drawRockingBox(pen, t, 3); }},
      {92, 8, 140, 140, [](cairo_t* pen, double t) { drawRockingBox(pen, t, 2); }},
      {27, 8, 160, 184, drawPointer},
      {36, 8, 90, 90, [](cairo_t* pen, double t) { drawRunningLight(pen, t, 33, brighten(gold), true); }},
      {37, 8, 90, 90, [](cairo_t* pen, double t) { drawRunningLight(pen, t, 33, brighten(jade), true); }},
      {20, 8, 150, 80, drawSoftLight},
      {44, 8, 220, 220, drawTurningRays},
      {78, 8, 150, 68, drawButtonLight},
      {86, 8, 150, 80, [](cairo_t* pen, double t) { drawAura(pen, t, jade); }},
      {98, 6, 50, 50, [](cairo_t* pen, double t) { drawGlint(pen, "bag", t); }},
      {99, 6, 50, 50, [](cairo_t* pen, double t) { drawGlint(pen, "gem", t); }},
      {101, 6, 50, 50, [](cairo_t* pen, double t) { drawGlint(pen, "copper", t); }},
      {102, 6, 50, 50, [](cairo_t* pen, double t) { drawGlint(pen, "gold", t); }},
      {1001, 5, 220, 130, [](cairo_t* pen, double t) { drawSwing(pen, t, steel, false); }},
      {1009, 5, 220, 130, [](cairo_t* pen, double t) { drawSwing(pen, t, brighten(violet), false); }},
      {1019, 5, 180, 80, drawBowstring},
      {1030, 5, 220, 130, [](cairo_t* pen, double t) { drawSwing(pen, t, steel, true); }},
      {1031, 5, 220, 130, [](cairo_t* pen, double t) { drawSwing(pen, t, brighten(violet), true); }},
      {1032, 5, 180, 80, drawBowstring},
      {2001, 5, 150, 150, drawSlash},
      {2002, 4, 130, 60, drawFlame},
      {2003, 6, 170, 170, [](cairo_t* pen, double t) { drawBurst(pen, 82, t, ember); }},
      {2004, 2, 170, 30, drawArrow},
      {2005, 4, 90, 90, [](cairo_t* pen, double t) { drawBurst(pen, 42, t, steel); }},
      {2006, 8, 230, 130, drawWhirl},
      {2007, 6, 120, 360, drawThunder},
      {2008, 8, 60, 240, [](cairo_t* pen, double t) { drawFalling(pen, t, drawArrow, .6, 24, steel); }},
      {2009, 8, 140, 190, drawBell},
      {2010, 8, 150, 200, drawHealing},
      {2011, 4, 120, 110, drawClaws},
      {2016, 8, 90, 280, [](cairo_t* pen, double t) { drawFalling(pen, t, drawFlame, .8, 42, ember); }},
      {2017, 8, 70, 280, [](cairo_t* pen, double t) { drawFalling(pen, t, drawLightSword, .7, 30, azure); }},
      {2018, 2, 130, 40, drawIcicle},
      {2019, 6, 150, 130, drawFrost},
      {2020, 2, 220, 50, drawVolley},
      {2021, 8, 190, 160, drawQuake},
      {2022, 10, 480, 330, drawSnowstorm},
      {2023, 8, 260, 170, drawDangerMark},
      {2027, 8, 260, 170, drawRefugeMark},
      {2025, 6, 140, 70, drawDaze},
      {2041, 6, 170, 170, [](cairo_t* pen, double t) { drawBurst(pen, 82, t, azure); }},
      {2042, 6, 170, 170, [](cairo_t* pen, double t) { drawBurst(pen, 82, t, leaf); }},
      {2043, 6, 170, 170, [](cairo_t* pen, double t) { drawBurst(pen, 82, t, violet); }},
      {2012, 8, 40, 24, [](cairo_t* pen, double t) { drawTrail(pen, t, hex(0xFF6E9C), "M0 -2 Q-7 -9 0 -17 Q7 -9 0 -2Z", 6); }},
      {2013, 8, 40, 24,
       [](cairo_t* pen,
          double
              t) { drawTrail(pen, t, brighten(azure), "M-1 0 L-1 -9 L-5 -13 L-3 -14 L-1 -12 L0 -18 L1 -12 L3 -14 L5 -13 L1 -9 L1 0Z", 6); }},
      {2014, 8, 40, 24, [](cairo_t* pen, double t) { drawTrail(pen, t, brighten(leaf), "M0 0 Q-7 -10 3 -18 Q5 -8 0 0Z", 4); }},
      {2015, 8, 40, 24, [](cairo_t* pen, double t) { drawTrail(pen, t, brighten(gold), "M-2 -3 L0 -18 L2 -3Z", 10); }},
  };
  return FILMS;
}

Picture busyWheel() {
  Picture p(80, 80);
  // A still picture of the loading film at t 0, moved to the middle. The lights reach 24 + 9 = 33
  // units out, which fits into the 40 available.
  drawAt(p.pen(), {40, 40}, [&] { drawLoading(p.pen(), 0); });
  return p;
}

}  // namespace art
