/*
 * Paints the extras that accompany a hero, either as layers that follow the hero's pose or as
 * looping pictures around the origin. The name decides the colour through colourOf, and in some
 * functions also the shape or the number of parts. The pictures of wings and weapons make up a
 * pose, call the layer functions with it, and shift the foot so that the object lands in the
 * middle.
 */
#include "pictures/world/companion.h"

#include "pictures/name.h"
#include "pictures/strokes.h"
#include "pictures/world/creature.h"
#include "pictures/world/figure.h"

namespace art {

namespace {

// The first matching group wins, so a name with both 雪 and 夜 becomes pale.
Colour colourOf(std::string_view text) {
  Name name(text);
  if (name.has("白 雪 冰")) return hex(0xD5E6F0);
  if (name.has("黑 玄 夜")) return hex(0x4A4458);
  return name.has("桃 霞") ? rose : name.accent();
}

double sway(double t) { return std::sin(2 * pi * t); }

// Tints everything that `draw` paints, and adds a shining edge of the same colour.
void drawWithShine(cairo_t* pen, Colour colour, double reach, const std::function<void()>& draw) {
  constexpr int SIDE_COUNT = 6;
  // The group makes one picture of all parts, so the shine and the tint follow the common outline
  // instead of each part's own.
  cairo_push_group(pen);
  draw();
  cairo_pattern_t* body = cairo_pop_group(pen);
  // Six silhouettes, 60 degrees apart, form the edge. They must come before the body, which covers
  // their inner part.
  for (int i = 0; i < SIDE_COUNT; ++i)
    drawAt(pen, {reach * std::cos(2 * pi * i / SIDE_COUNT), reach * std::sin(2 * pi * i / SIDE_COUNT)}, [&] {
      setColour(pen, fade(brighten(colour), .4));
      cairo_mask(pen, body);
    });
  cairo_set_source(pen, body);
  cairo_paint(pen);
  setColour(pen, fade(colour, .4));
  cairo_mask(pen, body);
  // cairo_pop_group hands over a reference that must be released here.
  cairo_pattern_destroy(body);
}

void drawTwinkles(cairo_t* pen, double reach, Colour colour, double t) {
  for (int i = 0; i < 7; ++i) {
    // Each star has its own phase and drifts up by 14 during its life. Its size is 0 at both ends,
    // so the jump back to the start cannot be seen.
    double life = std::fmod(t + stableRandom(i, 1), 1.);
    double size = 6 * std::sin(life * pi);
    fillPath(pen, star((stableRandom(i, 2) - .5) * 2 * reach, (stableRandom(i, 3) - .5) * reach * 1.4 - life * 14, size, size * .3, 4),
             lighten(colour, .6));
  }
}

// A dragon that circles around the middle. The far side of its circle is fainter, and hidden behind the hero, if there is one.
void drawCirclingDragon(cairo_t* pen, Colour colour, double turned, bool aroundHero) {
  constexpr int JOINT_COUNT = 26;
  auto place = [&](int joint) {
    // Joint 0 is the head. Each further joint trails by .13 radians, so the last of 26 is 3.4
    // radians behind, a little over half the circle.
    double angle = turned - joint * .13;
    return Point{54 * std::cos(angle), 16 * std::sin(angle) - joint * 1.5 + 16 + 6 * std::sin(joint * .6 + turned * 2)};
  };
  auto visibility = [&](int joint) {
    constexpr double HERO_RADIUS = 20, FADING_WIDTH = 12;
    // Positive depth is the far side. There, joints within 20 of the middle vanish, and they
    // reappear over the next 12: at a distance of 26, the visibility is .5.
    double depth = -std::sin(turned - joint * .13), aside = (std::abs(place(joint).x) - HERO_RADIUS) / FADING_WIDTH;
    return depth < 0 || !aroundHero ? 1 : std::clamp(aside, 0., 1.);
  };
  // From tail to head, so that the thicker joints cover the thinner ones. Each stick reaches to
  // joint - 1, hence the loop stops at 1.
  for (int joint = JOINT_COUNT; joint > 0; --joint) {
    double r = 8 - joint * .24, strength = (.7 + .25 * std::sin(turned - joint * .13)) * visibility(joint);
    Point p = place(joint);
    drawGlow(pen, p, r * 2.4, r * 2.4, fade(colour, .3 * strength));
    if (joint % 2) fillPath(pen, star(p.x, p.y - r, r * .8, r * .3, 3), fade(lighten(colour, .7), strength));
    addStick(pen, p, place(joint - 1), r, r);
    fillFlat(pen, fade(mix(colour, lighten(colour, .6), joint % 2), strength));
  }
  // The head's parts overlap, so they are faded together as a group; faded one by one, they would
  // show through each other.
  cairo_push_group(pen);
  // The outlines look to the right, so they are mirrored while the dragon moves left, which is
  // when the sine is positive.
  drawAt(pen, {place(0).x, place(0).y, std::sin(turned) > 0 ? -1. : 1.}, [&] {
    for (const char* horn : {"M-4 -7 L-18 -24 L-9 -6Z", "M1 -8 L-7 -27 L-4 -7Z"}) fillPath(pen, outline(horn), lighten(colour, .8));
    drawRelief(pen, outline("M-10 -6 Q0 -14 8 -6 L21 -4 Q24 1 19 2 L8 3 L17 8 Q4 12 -9 7Z"), lighten(colour, .3), 1, 1);
    drawLine(pen, outline("M18 0 Q26 10 14 17"), lighten(colour, .8), 1.2);
    fillPath(pen, disc(4, -4, 1.9), vermilion);
  });
  cairo_pop_group_to_source(pen);
  cairo_paint_with_alpha(pen, visibility(0));
}

}  // namespace

void drawNamedWings(cairo_t* pen, Point foot, double turn, const Pose& pose, std::string_view name, double size) {
  Colour colour = colourOf(name);
  bool butterfly = Name(name).has("蝶"), leathery = Name(name).has("魔 龙");
  if (!butterfly && !leathery) return drawWings(pen, foot, turn, pose, colour, size);
  cairo_save(pen);
  layDown(pen, foot, size, pose);
  {
    Doll doll(pen, foot, turn, size);
    Vec root = bonesOf(pose).chest + Vec{0, -4, -9};
    for (double side : {-1., 1.}) {
      // Wind moves a point more the further out it is: with a wind of 2, a point 50 out rises by
      // 8.
      auto on = [&](double out, double up) { return root + Vec{side * out, up + out * pose.wind * .08, -out * .25}; };
      if (butterfly) {
        doll.addShape({on(2, -2), on(30, -6), on(36, -26), on(16, -30)}, dim(colour, .15));
        doll.addShape({on(2, 0), on(16, 34), on(50, 46), on(48, 10)}, lighten(colour, .25), 1);
        doll.addBall(on(35, 26), 6, lighten(colour, .85), 1, 6);
      } else {
        doll.addShape({on(2, 0), on(26, 44), on(64, 26), on(48, 16), on(54, -6), on(34, 0), on(30, -20), on(14, -8)}, colour, 0, false);
        for (Vec tip : {on(2, 0), on(64, 26), on(54, -6), on(30, -20)}) doll.addLimb(on(26, 44), tip, 1.8, .8, dim(colour, .5), 6);
      }
    }
  }
  cairo_restore(pen);
}

void drawGodWeapon(cairo_t* pen, Point foot, double turn, const Pose& pose, Arm arm, std::string_view name, double size) {
  drawWithShine(pen, colourOf(name), 1.5 + size, [&] { drawWeapon(pen, foot, turn, pose, arm, colourOf(name), size); });
}

void showWings(cairo_t* pen, std::string_view name, double t) {
  constexpr double FIGURE_SCALE = 2;
  Pose pose{.wind = 2 * sway(t)};
  // This doll only measures where the chest lies on the screen when the foot is at the origin.
  // Subtracting that below puts the chest at y = 14.
  Point chest = Doll(pen, {0, 0}, pi, FIGURE_SCALE).toScreen(bonesOf(pose).chest);
  drawGlow(pen, {0, 0}, 120, 90, fade(brighten(colourOf(name)), .45));
  drawNamedWings(pen, {0, 14 - chest.y}, pi, pose, name, FIGURE_SCALE);
  drawTwinkles(pen, 100, colourOf(name), t);
}

void showGodWeapon(cairo_t* pen, Arm arm, std::string_view name, double t) {
  constexpr double FIGURE_SCALE = 2.1, TURN = pi / 2;
  Pose pose = poseOf(Action::Stand, 0, arm, TURN);
  pose.aim = 2.6;
  double toMiddle = arm == Arm::Sword ? 24 : 10;
  if (arm == Arm::Bow) toMiddle = 0;
  Point middle = Doll(pen, {0, 0}, TURN, FIGURE_SCALE).toScreen(bonesOf(pose).hand[pose.hand] + reach(-1, pose.aim, .3, toMiddle));
  drawGlow(pen, {0, 0}, 90, 110, fade(brighten(colourOf(name)), .5));
  drawGodWeapon(pen, {-middle.x, 4 * sway(t) - middle.y}, TURN, pose, arm, name, FIGURE_SCALE);
  drawTwinkles(pen, 70, colourOf(name), t);
}

void showSprite(cairo_t* pen, std::string_view name, double t) {
  Creature who = creatureNamed(name);
  drawGlow(pen, {0, 0}, 62, 62, fade(brighten(colourOf(name)), .6));
  // drawCreature multiplies by the creature's own size, so the division makes big and small kinds
  // equally large here.
  drawCreature(pen, {0, (who.plan == Plan::Flyer ? 58 : 36) + 4 * sway(t)}, -pi / 7, who, {Action::Stand, t}, .8 / who.size);
  drawTwinkles(pen, 46, colourOf(name), t);
}

void showArray(cairo_t* pen, std::string_view name, double t) {
  constexpr const char* NUMBERS[] = {"三", "四", "五", "六", "七", "八", "九"};
  int corners = 12;
  for (int i = 0; i < 7; ++i)
    if (Name(name).has(NUMBERS[i])) corners = i + 3;
  Colour colour = brighten(colourOf(name));
  auto lit = [&](const Path& path, double width) {
    drawLine(pen, path, fade(darken(colourOf(name), .2), .55), width + 3);
    drawLine(pen, path, colour, width);
  };
  drawAt(pen, {0, 0, 1, .5}, [&] {
    drawGlow(pen, {0, 0}, 88, 88, fade(colour, .55 + .1 * sway(t)));
    lit(disc(0, 0, 74), 3);
    lit(disc(0, 0, 60), 1.5);
    // One loop turns the star by one corner, for example by 60 degrees with 6 corners, after which
    // it looks the same as at the start.
    drawAt(pen, {0, 0, 1, 1, 360 * t / corners}, [&] {
      lit(star(0, 0, 58, 12 + corners * 2.6, corners), 2);
      for (int i = 0; i < corners; ++i)
        drawAt(pen, {0, 0, 1, 1, 360. * i / corners}, [&] { fillPath(pen, disc(0, -67, 6), lighten(colour, .7)); });
    });
  });
}

void showDragonSoul(cairo_t* pen, std::string_view name, double t, bool aroundHero) {
  int dragons = Name(name).has("双") ? 2 : 1;
  // A dragon without 青 (green) or 金 (gold) in its name is grey, because the client tints it by its stage.
  Colour colour = Name(name).has("青 金") ? brighten(colourOf(name)) : hex(0xE8E8E8);
  // Two dragons cover half a circle each and end where the other one began, so the loop still
  // closes.
  for (int i = 0; i < dragons; ++i) drawCirclingDragon(pen, colour, 2 * pi * (t + i) / dragons, aroundHero);
}

}  // namespace art
