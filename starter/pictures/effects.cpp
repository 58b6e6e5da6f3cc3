/*
 * Draws short animated effects, such as taps, awards, blows and spells, each as a function of a
 * moment t that goes from 0 towards 1. Small helpers for glows, rings, streaks and sparks are
 * layered into the effects, which are drawn around the origin, and `films` lists them with their
 * numbers and measures. No effect remembers anything between two calls: even the scattered pieces
 * get their places from `noise`, so a frame looks the same whenever it is drawn. Effects that
 * repeat either end in the picture they began with or are invisible at the moment they jump back.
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

constexpr double pi = std::numbers::pi;
constexpr Colour white = hex(0xFFF8E6), spark = hex(0xFFE9A8), ember = hex(0xF08A3C);

double wave(double t) { return std::sin(t * pi); }      // rises and falls once
double out(double t) { return 1 - (1 - t) * (1 - t); }  // fast at first
// Gives a scattered but repeatable number from 0 up to 1 for each i, so a particle keeps its place
// from frame to frame. Adding 100000 keeps the sum positive, as the sine term goes down to about
// -43759 and fmod would return a negative result for a negative value.
double noise(int i) { return std::fmod(std::sin(i * 12.9898) * 43758.5453 + 100000, 1.); }

void glow(cairo_t* pen, double x, double y, double r, Colour colour) {
  // Callers let the radius shrink to or grow from 0, as `burst` and `quake` do, and then there is
  // nothing to draw.
  if (r <= 0) return;
  cairo_pattern_t* light = cairo_pattern_create_radial(x, y, 0, x, y, r);
  cairo_pattern_add_color_stop_rgba(light, 0, colour.r, colour.g, colour.b, colour.a);
  cairo_pattern_add_color_stop_rgba(light, .45, colour.r, colour.g, colour.b, colour.a * .4);
  cairo_pattern_add_color_stop_rgba(light, 1, colour.r, colour.g, colour.b, 0);
  cairo_set_source(pen, light);
  cairo_arc(pen, x, y, r, 0, 2 * pi);
  cairo_fill(pen);
  // The pen holds its own reference to the pattern, so this releases only ours.
  cairo_pattern_destroy(light);
}

void ring(cairo_t* pen, double rx, double ry, Colour colour, double width) {
  // Many rings begin with radius 0, because their size is a multiple of out(0).
  if (rx <= 0 || ry <= 0) return;
  line(pen, disc(0, 0, rx, ry), fade(colour, .3), width * 3);
  line(pen, disc(0, 0, rx, ry), colour, width);
}

// A streak of light that is thick in the middle and pointed at both ends.
void streak(cairo_t* pen, double r, double from, double to, double thick, Colour colour) {
  const Path shape = [=](cairo_t* c) {
    cairo_new_path(c);
    constexpr int steps = 24;
    for (int side = 0; side < 2; ++side)
      for (int i = 0; i <= steps; ++i) {
        // The first side runs from `from` to `to` and the second one back, so that the points form
        // one closed outline.
        const double share = double(side ? steps - i : i) / steps, angle = from + (to - from) * share;
        // The sine is 0 at both ends, where the sides meet in a point. In the middle the outer
        // side bulges by .35 of `thick` and the inner one by all of it: with r 88 and thick 20 the
        // streak reaches from 68 to 95.
        const double reach = r + (side ? -1 : .35) * thick * std::sin(share * pi);
        cairo_line_to(c, std::cos(angle) * reach, std::sin(angle) * reach);
      }
    cairo_close_path(c);
  };
  halo(pen, shape, fade(colour, .5 * colour.a), 7);
  gradient(pen, shape, {light(colour, .7), colour});
}

void sparks(cairo_t* pen, int count, double reach, double t, Colour colour, double size = 7) {
  for (int i = 0; i < count; ++i) {
    // Each spark stays within its own sector of the circle, so none of the directions is left bare
    // for long. Its distance uses other noise numbers than its angle and ends between .55 and 1 of
    // `reach`.
    const double angle = 2 * pi * (i + noise(i)) / count, far = reach * out(t) * (.55 + .45 * noise(i + 50));
    fill(pen, star(std::cos(angle) * far, std::sin(angle) * far, size * (1 - t * .8), size * .3 * (1 - t * .8), 4),
         fade(colour, 1 - t * t));
  }
}

// Two movements cross here: the coloured glow grows from .4 of r to all of it, while the white
// core shrinks from half of r to nothing. The ring and the sparks run outwards and stop a little
// inside r.
void burst(cairo_t* pen, double r, double t, Colour colour) {
  glow(pen, 0, 0, r * (.4 + .6 * out(t)), fade(colour, 1 - t));
  glow(pen, 0, 0, r * .5 * (1 - t), fade(white, 1 - t));
  ring(pen, r * .8 * out(t), r * .8 * out(t), fade(light(colour, .4), 1 - t), 3 * (1 - t) + .5);
  sparks(pen, 9, r * .95, t, light(colour, .5));
}

// An emblem that quickly grows to its full size, shines and fades.
void award(cairo_t* pen, const char* sign, double t, Colour colour) {
  // The emblem starts at 34, overshoots to 85 at t = .2 and settles at 74 from t = .3. Its
  // strength stays 1 until t = .75 and then falls evenly, for example to .4 at t = .9.
  const double size = 74 * std::min(1., .4 + t * 3) * (t < .3 ? 1.15 : 1), strength = t < .75 ? 1 : (1 - t) * 4;
  glow(pen, 0, 0, 90 * wave(t), fade(colour, .8));
  for (int i = 0; i < 10; ++i)
    at(pen, {0, 0, 1, 1, i * 36 + t * 40},
       [&] { gradient(pen, outline("M-5 -86 L5 -86 L1 -20 L-1 -20Z"), {fade(spark, 0), fade(spark, .7 * wave(t))}); });
  // The emblem is drawn into a group first and then painted with one alpha. Fading its pieces
  // singly would let the lower ones show through the upper ones.
  cairo_push_group(pen);
  emblem(pen, Name(sign), 0, 0, size);
  cairo_pop_group_to_source(pen);
  cairo_paint_with_alpha(pen, strength);
  sparks(pen, 8, 88, t, spark, 9);
}

void tapped(cairo_t* pen, double t) {
  // The cube keeps the mark bright for long: at t = .5 it still has .875 of its strength. The
  // rings are half as high as wide, so they seem to lie on the ground.
  const double left = 1 - t * t * t;
  at(pen, {0, 0, 1, .5}, [&] { glow(pen, 0, 0, 34, fade(white, .5 * left)); });
  ring(pen, 10 + 26 * out(t), 5 + 13 * out(t), fade(jade, left), 4.4);
  ring(pen, 10 + 26 * out(t), 5 + 13 * out(t), fade(white, left), 1.8);
  ring(pen, 4 + 12 * out(t), 2 + 6 * out(t), fade(white, left), 2.4);
}

void levelUp(cairo_t* pen, double t) {
  // The ground lies at y = 96, and everything else rises from it.
  const double y = 96;
  at(pen, {0, y, 1, .4}, [&] {
    glow(pen, 0, 0, 78, fade(gold, wave(t)));
    ring(pen, 66 * out(t), 66 * out(t), fade(spark, 1 - t), 4);
  });
  for (int i = -2; i <= 2; ++i) {
    // The columns reach their full height at about t = .45. The middle one is 190 high, the
    // outermost 138.
    const double height = (190 - 26 * std::abs(i)) * std::min(1., t * 2.2), x = i * 21;
    gradient(pen, box(x - 7, y - height, 14, height, 7), {fade(spark, 0), fade(spark, .75 * wave(t)), fade(gold, .2 * wave(t))});
  }
  for (int i = 0; i < 12; ++i) {
    // Each star climbs in a cycle of its own and jumps back to the ground when fmod wraps.
    // wave(rise) is 0 at both ends of the climb, so the jump is not seen.
    const double rise = std::fmod(t * 1.3 + noise(i), 1.);
    fill(pen, star((noise(i + 9) - .5) * 116, y - rise * 190, 6, 2, 4), fade(white, wave(rise) * wave(t)));
  }
}

void gate(cairo_t* pen, double t) {
  at(pen, {0, 0, .62, 1}, [&] {
    glow(pen, 0, 0, 96, fade(azure, .9));
    glow(pen, 0, 0, 60, fade(bright(azure), .8));
    for (int arm = 0; arm < 6; ++arm)
      for (int turn = 0; turn < 2; ++turn) {
        // The six arms stand a sixth of a turn apart. The outer ones advance by one such step and
        // the inner ones go back by two, so t = 1 shows the same picture as t = 0 and the film
        // repeats without a jerk.
        const double start = 2 * pi * (arm / 6. + (turn ? -t / 3 : t / 6));
        streak(pen, turn ? 46 : 76, start, start + .95, 5, fade(turn ? white : bright(azure), .8));
      }
    ring(pen, 86, 86, fade(bright(azure), .8), 3);
  });
}

void loading(cairo_t* pen, double t) {
  for (int i = 0; i < 8; ++i) {
    // The lights grow brighter with i, and a higher i lies further along the turn, so the
    // brightest one leads and the others form its tail.
    const double angle = 2 * pi * (i / 8. + t), share = (i + 1) / 8.;
    glow(pen, 24 * std::cos(angle), 24 * std::sin(angle), 9, fade(spark, share));
    fill(pen, disc(24 * std::cos(angle), 24 * std::sin(angle), 2 + 3 * share), fade(gold, share));
  }
}

// A light that runs around an icon.
void runningLight(cairo_t* pen, double t, double half, Colour colour, bool round = false) {
  const Path frame = round ? disc(0, 0, half) : box(-half, -half, 2 * half, 2 * half, half * .3);
  line(pen, frame, fade(colour, .25 + .2 * wave(t)), half * .16);
  for (int i = 0; i < 12; ++i) {
    // Two trains of six lights run on opposite sides: i % 2 picks the train, and the integer i / 2
    // sets each light .09 radians behind the one before. Since the trains are half a turn apart,
    // half a turn is enough to make t = 1 look like t = 0.
    const double angle = 2 * pi * (t / 2 + i % 2 / 2.) + i / 2 * -.09,
                 far = round ? half : half / std::max(std::abs(std::cos(angle)), std::abs(std::sin(angle)));
    glow(pen, far * std::cos(angle), far * std::sin(angle), half * .3, fade(i < 2 ? white : colour, .9 - i / 2 * .14));
  }
}

void buttonLight(cairo_t* pen, double t) {
  const Path rim = box(-64, -23, 128, 46, 8);
  line(pen, rim, fade(bright(gold), .3 + .2 * wave(t)), 8);
  line(pen, rim, fade(white, .55 + .35 * wave(t)), 2);
}

void turningRays(cairo_t* pen, double t) {
  glow(pen, 0, 0, 90, fade(bright(gold), .7));
  // The rays are 30 degrees apart and turn by just that much, so the film closes on itself. `aura`
  // and `shining` use the same (i + t).
  for (int i = 0; i < 12; ++i) at(pen, {0, 0, 1, 1, (i + t) * 30}, [&] { fill(pen, star(0, -58, 50, 6, 2), fade(bright(gold), .55)); });
}

void aura(cairo_t* pen, double t, Colour colour) {
  at(pen, {0, 0, 1, .45}, [&] {
    glow(pen, 0, 0, 70, fade(colour, .4 + .15 * wave(t)));
    ring(pen, 58, 58, fade(bright(colour), .8), 3);
    for (int i = 0; i < 6; ++i) streak(pen, 46, 2 * pi * (i + t) / 6, 2 * pi * (i + t) / 6 + .7, 7, fade(bright(colour), .8));
  });
}

// The light behind the number that says how much combat power a VIP level's gift adds.
void softLight(cairo_t* pen, double t) {
  at(pen, {0, 0, 1, .5}, [&] {
    glow(pen, 0, 0, 72, fade(bright(gold), .5 + .2 * wave(t)));
    glow(pen, 0, 0, 44, fade(white, .35 + .15 * wave(t)));
  });
}

void glint(cairo_t* pen, const char* sign, double t) {
  glow(pen, 0, 0, 24, fade(gold, .55 + .3 * wave(t)));
  emblem(pen, Name(sign), 0, 0, 30);
  fill(pen, star(-9 + 18 * t, -8, 8 * wave(t), 1.6, 4), white);
}

void swing(cairo_t* pen, double t, Colour colour, bool away) {
  // The front of the streak runs ahead and reaches 1.5 at about t = .47, while its tail starts
  // slowly and gets only to .7. The streak therefore first lengthens and then shortens.
  const double end = -1.5 + 3 * out(std::min(1., t * 1.6 + .25)), start = -1.5 + 2.2 * t * t;
  // A negative height mirrors the same swing for the direction away from the viewer.
  at(pen, {0, 0, 1, away ? -.5 : .5}, [&] { streak(pen, 88, start, end, 20 * (1 - t * .6), fade(colour, 1 - t * t)); });
}

// The string of a bow that springs back after a shot.
void twang(cairo_t* pen, double t) {
  const double left = 1 - t * t;
  glow(pen, 34, 0, 26 * left, fade(bright(leaf), .8 * left));
  // The ring is squeezed to about a third of its width, so it looks like a bent string that moves
  // off to the right.
  at(pen, {34 + 30 * out(t), 0, .35, 1}, [&] { ring(pen, 12 + 20 * out(t), 12 + 20 * out(t), fade(white, left), 3 * left); });
}

void slash(cairo_t* pen, double t) {
  const Path cut = outline("M-70 38 Q0 -14 72 -42 Q6 10 -70 38Z");
  burst(pen, 52, t, ember);
  // The cut grows from .4 to its full length by t = .2. The shift makes up for the scaling, so its
  // left tip stays at -70: with scale .4 it is -42 - 28.
  at(pen, {-70 * (1 - std::min(1., t * 3 + .4)), 0, std::min(1., t * 3 + .4), 1}, [&] {
    halo(pen, cut, fade(spark, .6 * (1 - t)), 8);
    fill(pen, cut, fade(white, 1 - t * t));
  });
}

void flame(cairo_t* pen, double t) {
  // Drawn from the tail to the head, so that the bright head lies on top. The sway is multiplied
  // by i / 7, which holds the head still and moves the tail most; it makes one full swing, so the
  // flame can repeat.
  for (int i = 7; i >= 0; --i) {
    const double sway = 5 * std::sin(2 * pi * t + i);
    glow(pen, 16 - i * 9, sway * i / 7, 24 - i * 2.2, fade(i < 2 ? spark : i < 5 ? ember : vermilion, .95 - i * .09));
  }
  glow(pen, 20, 0, 12, white);
}

// Points to the right, as `flame` and `lightSword` do, which `falling` relies on. The unused t
// gives it the signature that `falling` and the films expect.
void arrow(cairo_t* pen, double) {
  gradient(pen, outline("M-78 -3 L20 -3 L20 3 L-78 3Z"), {fade(spark, .1), fade(spark, .6), fade(spark, .1)});
  paint(pen, "w B-20 -2 50 4 1; s M28 -7 L46 0 L28 7Z; i M-22 -6 L-12 -2 L-12 2 L-22 6Z", steel, 2.5);
}

void volley(cairo_t* pen, double t) {
  // The middle arrow flies at y = -7, the two beside it at y = 7.
  for (const int i : {-1, 0, 1}) at(pen, {i * 52., i * i * 14. - 7, .7, .7}, [&] { arrow(pen, t); });
}

void lightSword(cairo_t* pen, double) {
  const Path blade = outline("M-70 0 L-20 -6 L34 -5 L50 0 L34 5 L-20 6Z");
  halo(pen, blade, fade(bright(azure), .6), 9);
  gradient(pen, blade, {fade(bright(azure), .2), white, bright(azure)});
  fill(pen, box(-24, -14, 6, 28, 2), spark);
}

void icicle(cairo_t* pen, double) {
  const Path shard = outline("M-62 0 L-8 -9 L24 -7 L50 0 L20 8 L-16 6Z");
  halo(pen, shard, fade(azure, .5), 8);
  gradient(pen, shard, {fade(bright(azure), .3), bright(azure), white});
  fill(pen, outline("M-30 -1 L-8 -9 L24 -7 L50 0Z"), fade(white, .7));
}

// Ice crystals that shoot up around the target and melt.
void frost(cairo_t* pen, double t) {
  const double left = 1 - t * t * t, height = out(std::min(1., t * 3 + .3));
  glow(pen, 0, 10, 56, fade(bright(azure), .7 * left));
  // The outer crystals come first and the upright one last, so that it stands in front. A crystal
  // that leans further is also shorter: at 52 it has 1 - 52/110, about .53 of the full height.
  for (const double lean : {-52., 52., -27., 27., 0.})
    at(pen, {lean * .6, 40 - std::abs(lean) * .15, .72, .72 * height * (1 - std::abs(lean) / 110), lean * .7}, [&] {
      gradient(pen, outline("M-11 0 L-13 -52 L0 -92 L13 -52 L11 0Z"), {fade(white, .9 * left), fade(bright(azure), .65 * left)});
      // Darkening the right half gives the crystal an edge.
      fill(pen, outline("M0 0 L0 -92 L13 -52 L11 0Z"), fade(azure, .45 * left));
    });
  sparks(pen, 8, 60, t, white);
}

// A blow that shakes the ground and throws up stones.
void quake(cairo_t* pen, double t) {
  const double left = 1 - t * t;
  at(pen, {0, 34, 1, .45}, [&] {
    glow(pen, 0, 0, 84 * out(t), fade(spark, .8 * left));
    for (const double reach : {78., 48.}) ring(pen, reach * out(t), reach * out(t), fade(light(stone, .6), left), 7 * left);
  });
  for (int i = 0; i < 9; ++i) {
    // The stones spread steadily sideways, while wave(t) throws them up by 45 to 90 and brings
    // them back to y = 30 at the end.
    const double x = (i - 4) * (7 + 10 * t), y = 30 - (45 + 45 * noise(i)) * wave(t), size = 3.5 + 3.5 * noise(i + 20);
    at(pen, {x, y, size, size, i * 50 + t * 120},
       [&] { fill(pen, outline("M-1 -.6 L.2 -1 L1 -.3 L.7 .8 L-.6 .9Z"), fade(i % 2 ? stone : mix(stone, walnut, .6), left)); });
  }
}

// Something that falls from above and bursts on the ground. `draw` draws it while it falls.
void falling(cairo_t* pen, double t, void (*draw)(cairo_t* pen, double t), double size, double reach, Colour colour) {
  // The quarter turn makes a shape that points to the right point downwards. It reaches the ground
  // at t = .625.
  at(pen, {0, -120 + 120 * std::min(1., t * 1.6), size, size, 90}, [&] {
    if (t < .65) draw(pen, t);
  });
  // The burst begins shortly before the falling shape disappears at .65, so there is no empty
  // moment between them. It has its own time from 0 to 1: t = .8 is its middle.
  if (t > .6) burst(pen, reach, (t - .6) / .4, colour);
}

void whirl(cairo_t* pen, double t) {
  at(pen, {0, 0, 1, .5}, [&] {
    // The five streaks lie on circles from 84 down to 40. wave(t) hides both ends of the film, so
    // the one and a half turns need not close.
    for (int i = 0; i < 5; ++i)
      streak(pen, 84 - i * 11, 2 * pi * (i / 5. + t * 1.5), 2 * pi * (i / 5. + t * 1.5) + 2.3, 13, fade(i % 2 ? white : steel, wave(t)));
  });
}

void thunder(cairo_t* pen, double t) {
  // Full strength returns between .35 and .5, which makes the lightning flash a second time.
  const double strength = t < .15 || (t > .35 && t < .5) ? 1 : 1 - t;
  // The bolt takes a new zigzag in each sixth of the time. Every shape has nine points, so kind *
  // 9 gives it noise numbers that no other shape uses.
  const int kind = int(t * 6);
  const Path bolt = [kind](cairo_t* c) {
    cairo_new_path(c);
    // The last point has no sideways offset: 8 * 21.25 is 170, so the bolt ends at the origin,
    // where the burst is.
    for (int i = 0; i <= 8; ++i) cairo_line_to(c, (noise(i + kind * 9) - .5) * (i == 8 ? 0 : 44), -170 + i * 21.25);
  };
  line(pen, bolt, fade(azure, .35 * strength), 20);
  line(pen, bolt, fade(bright(azure), .8 * strength), 8);
  line(pen, bolt, fade(white, strength), 3);
  burst(pen, 46, t, azure);
}

void bell(cairo_t* pen, double t) {
  const Path shape = outline("M-52 70 Q-58 -70 0 -84 Q58 -70 52 70 Q0 88 -52 70Z");
  gradient(pen, shape, {fade(spark, .55 * wave(t)), fade(gold, .12 * wave(t)), fade(gold, .5 * wave(t))});
  line(pen, shape, fade(spark, wave(t)), 3);
  // The ring climbs from y = 60 to -70 and is widest on the way, at about t = .43, so that it
  // roughly follows the bell's outline.
  at(pen, {0, 60 - 130 * t, 1, .25}, [&] { ring(pen, 52 * std::sqrt(wave(t * .7 + .2)), 52, fade(white, wave(t)), 4); });
}

void healing(cairo_t* pen, double t) {
  at(pen, {0, 70, 1, .4}, [&] {
    glow(pen, 0, 0, 62, fade(leaf, wave(t)));
    ring(pen, 52 * out(t), 52 * out(t), fade(bright(leaf), 1 - t), 4);
  });
  for (int i = 0; i < 9; ++i) {
    const double rise = std::fmod(t + noise(i), 1.), x = (noise(i + 20) - .5) * 86, y = 70 - rise * 130, arm = 4 + 5 * noise(i + 40);
    // wave(rise) hides a cross when it jumps back to the ground. The second factor dims all of
    // them only in the first and last sixth of the film.
    const Colour colour = fade(i % 2 ? bright(leaf) : white, wave(rise) * std::min(1., 2 * wave(t)));
    fill(pen, box(x - arm, y - arm * .3, 2 * arm, arm * .6, 1), colour);
    fill(pen, box(x - arm * .3, y - arm, arm * .6, 2 * arm, 1), colour);
  }
}

void claws(cairo_t* pen, double t) {
  for (int i = -1; i <= 1; ++i)
    at(pen, {i * 17., i * 5., 1, 1, 20}, [&] {
      // The white fades faster than the red, so the scratches turn redder before they vanish.
      gradient(pen, outline("M6 -42 Q14 0 -6 42 Q2 0 6 -42Z"), {fade(white, 1 - t), fade(vermilion, 1 - t * t)});
      line(pen, outline("M6 -42 Q14 0 -6 42 Q2 0 6 -42Z"), fade(vermilion, .5 * (1 - t)), 5);
    });
}

// The trail of a hero's steps: a wreath of petals, crystals, leaves or rays, drawn at half its size, because the client doubles it.
void trail(cairo_t* pen, double t, Colour colour, const char* petal, int count) {
  // The wreath opens from half to full size in the first quarter of the time.
  const double size = .5 + .5 * out(std::min(1., t * 4));
  at(pen, {0, 0, size, size * .55}, [&] {
    glow(pen, 0, 0, 17, fade(colour, .45 * (1 - t)));
    for (int i = 0; i < count; ++i)
      at(pen, {0, 0, 1, 1, i * 360. / count + t * 40},
         [&] { gradient(pen, outline(petal), {fade(white, .9 * (1 - t)), fade(colour, 1 - t)}); });
  });
}

void shining(cairo_t* pen, double t, double reach, Colour colour) {
  glow(pen, 0, 0, reach, fade(colour, .5 + .25 * wave(t)));
  for (int i = 0; i < 10; ++i)
    at(pen, {0, 0, reach / 86, reach / 86, (i + t) * 36},
       [&] { gradient(pen, outline("M-7 -84 L7 -84 L1 -20 L-1 -20Z"), {fade(spark, 0), fade(spark, .8)}); });
}

void twinkling(cairo_t* pen, double t) {
  for (int i = 0; i < 7; ++i) {
    // Each star has a phase of its own and has shrunk to nothing when its cycle wraps.
    const double size = 10 * wave(std::fmod(t + noise(i), 1.));
    fill(pen, star((noise(i + 30) - .5) * 150, (noise(i + 60) - .5) * 130, size, size * .25, 4), white);
  }
}

void rockingChest(cairo_t* pen, double t, int quality) {
  // Hop and tilt are both 0 at t = 0 and t = 1, so the rocking can repeat.
  at(pen, {0, -3 * wave(t), 1, 1, 2.5 * std::sin(2 * pi * t)}, [&] { chest(pen, quality); });
}

void pointing(cairo_t* pen, double t) {
  // The fingertip touches the origin at both ends of the film and draws back by (5.6, 8) in the
  // middle, while the ring spreads from the touched point.
  const double push = 8 * wave(t);
  ring(pen, 16 + 14 * t, 16 + 14 * t, fade(spark, 1 - t), 3);
  at(pen, {push * .7, push, 1, 1, -35}, [&] {
    paint(
        pen,
        "e M-8 8 Q-8 0 0 0 Q8 0 8 8 L8 34 Q24 34 26 44 L24 66 Q20 76 8 76 L-4 76 Q-12 74 -16 64 L-24 46 Q-20 38 -8 48Z; j B-12 74 32 14 3",
        jade, 4);
  });
}

}  // namespace

// The list is built at the first call and lives until the program ends, so references to it stay
// valid. An effect that needs only pen and t stands here directly; the others are wrapped in a
// lambda that fixes their size and colour. The entries are not sorted by number.
const std::vector<Film>& films() {
  static const std::vector<Film> all = {
      {1, 10, 80, 48, tapped},
      {2, 10, 170, 240, levelUp},
      {5, 8, 140, 200, gate},
      {6, 10, 190, 190, [](cairo_t* pen, double t) { award(pen, "scroll", t, bright(azure)); }},
      {7, 10, 190, 190, [](cairo_t* pen, double t) { award(pen, "star", t, gold); }},
      {8, 8, 80, 80, loading},
      {12, 8, 27, 27, [](cairo_t* pen, double t) { runningLight(pen, t, 10.5, bright(violet)); }},
      {13, 8, 27, 27, [](cairo_t* pen, double t) { runningLight(pen, t, 10.5, bright(gold)); }},
      {14, 8, 27, 27, [](cairo_t* pen, double t) { runningLight(pen, t, 10.5, hex(0xFF6E9C)); }},
      {15, 8, 27, 27, [](cairo_t* pen, double t) { runningLight(pen, t, 10.5, hex(0xFF7A5C)); }},
      {17, 6, 190, 190, [](cairo_t* pen, double t) { award(pen, "cross", t, vermilion); }},
      {18, 6, 190, 190, [](cairo_t* pen, double t) { award(pen, "tick", t, leaf); }},
      {23, 8, 100, 32, [](cairo_t* pen, double t) { halo(pen, box(-41, -9, 82, 18, 4), fade(gold, .15 + .4 * wave(t)), 6); }},
      {25, 8, 80, 80, [](cairo_t* pen, double t) { shining(pen, t, 38, gold); }},
      {26, 8, 170, 170, [](cairo_t* pen, double t) { burst(pen, 82, t, gold); }},
      {35, 10, 190, 190, [](cairo_t* pen, double t) { award(pen, "star", t, ember); }},
      {75, 8, 100, 100, [](cairo_t* pen, double t) { runningLight(pen, t, 37, bright(gold), true); }},
      {11500, 8, 90, 90, [](cairo_t* pen, double t) { crop(pen, t); }},
      {11501, 8, 90, 90, [](cairo_t* pen, double t) { crop(pen, t, "灵草"); }},
      {11502, 8, 90, 90, [](cairo_t* pen, double t) { crop(pen, t, "仙桃"); }},
      {11503, 8, 90, 90, [](cairo_t* pen, double t) { crop(pen, t, "雪莲"); }},
      {11504, 8, 90, 90, [](cairo_t* pen, double t) { crop(pen, t, "朱果"); }},
      {11505, 8, 90, 90, [](cairo_t* pen, double t) { crop(pen, t, "紫叶草"); }},
      {11506, 8, 90, 90, [](cairo_t* pen, double t) { crop(pen, t, "金桃"); }},
      {11507, 8, 90, 90, [](cairo_t* pen, double t) { crop(pen, t, "九色莲"); }},
      {87, 8, 190, 190, [](cairo_t* pen, double t) { shining(pen, t, 92, gold); }},
      {88, 8, 180, 160, twinkling},
      {89, 8, 140, 140, [](cairo_t* pen, double t) { rockingChest(pen, t, 5); }},
      {90, 8, 140, 140, [](cairo_t* pen, double t) { rockingChest(pen, t, 4); }},
      {91, 8, 140, 140, [](cairo_t* pen, double t) { rockingChest(pen, t, 3); }},
      {92, 8, 140, 140, [](cairo_t* pen, double t) { rockingChest(pen, t, 2); }},
      {27, 8, 160, 170, pointing},
      {36, 8, 90, 90, [](cairo_t* pen, double t) { runningLight(pen, t, 33, bright(gold), true); }},
      {37, 8, 90, 90, [](cairo_t* pen, double t) { runningLight(pen, t, 33, bright(jade), true); }},
      {20, 8, 150, 80, softLight},
      {44, 8, 220, 220, turningRays},
      {78, 8, 150, 68, buttonLight},
      {86, 8, 150, 80, [](cairo_t* pen, double t) { aura(pen, t, jade); }},
      {98, 6, 50, 50, [](cairo_t* pen, double t) { glint(pen, "bag", t); }},
      {99, 6, 50, 50, [](cairo_t* pen, double t) { glint(pen, "gem", t); }},
      {101, 6, 50, 50, [](cairo_t* pen, double t) { glint(pen, "copper", t); }},
      {102, 6, 50, 50, [](cairo_t* pen, double t) { glint(pen, "gold", t); }},
      {1001, 5, 220, 130, [](cairo_t* pen, double t) { swing(pen, t, steel, false); }},
      {1009, 5, 220, 130, [](cairo_t* pen, double t) { swing(pen, t, bright(violet), false); }},
      {1019, 5, 180, 80, twang},
      {1030, 5, 220, 130, [](cairo_t* pen, double t) { swing(pen, t, steel, true); }},
      {1031, 5, 220, 130, [](cairo_t* pen, double t) { swing(pen, t, bright(violet), true); }},
      {1032, 5, 180, 80, twang},
      {2001, 5, 150, 150, slash},
      {2002, 4, 130, 60, flame},
      {2003, 6, 170, 170, [](cairo_t* pen, double t) { burst(pen, 82, t, ember); }},
      {2004, 2, 170, 30, arrow},
      {2005, 4, 90, 90, [](cairo_t* pen, double t) { burst(pen, 42, t, steel); }},
      {2006, 8, 230, 130, whirl},
      {2007, 6, 120, 360, thunder},
      {2008, 8, 60, 240, [](cairo_t* pen, double t) { falling(pen, t, arrow, .6, 24, steel); }},
      {2009, 8, 140, 190, bell},
      {2010, 8, 150, 200, healing},
      {2011, 4, 120, 110, claws},
      {2016, 8, 90, 280, [](cairo_t* pen, double t) { falling(pen, t, flame, .8, 42, ember); }},
      {2017, 8, 70, 280, [](cairo_t* pen, double t) { falling(pen, t, lightSword, .7, 30, azure); }},
      {2018, 2, 130, 40, icicle},
      {2019, 6, 150, 130, frost},
      {2020, 2, 220, 50, volley},
      {2021, 8, 190, 160, quake},
      {2012, 8, 40, 24, [](cairo_t* pen, double t) { trail(pen, t, hex(0xFF6E9C), "M0 -2 Q-7 -9 0 -17 Q7 -9 0 -2Z", 6); }},
      {2013, 8, 40, 24,
       [](cairo_t* pen, double t) {
         trail(pen, t, bright(azure), "M-1 0 L-1 -9 L-5 -13 L-3 -14 L-1 -12 L0 -18 L1 -12 L3 -14 L5 -13 L1 -9 L1 0Z", 6);
       }},
      {2014, 8, 40, 24, [](cairo_t* pen, double t) { trail(pen, t, bright(leaf), "M0 0 Q-7 -10 3 -18 Q5 -8 0 0Z", 4); }},
      {2015, 8, 40, 24, [](cairo_t* pen, double t) { trail(pen, t, bright(gold), "M-2 -3 L0 -18 L2 -3Z", 10); }},
  };
  return all;
}

Picture busyWheel() {
  Picture p(80, 80);
  // The wheel is drawn around the origin, so it is moved to the middle of the picture. It shows
  // the moment t = 0 of the film that `loading` draws.
  at(p.pen(), {40, 40}, [&] { loading(p.pen(), 0); });
  return p;
}

}  // namespace art
