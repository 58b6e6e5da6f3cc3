// Draws people's legs, arms, clothes and wings.
#include <algorithm>

#include "pictures/world/figure.h"

namespace art {

static void addLegs(Doll& d, const Bones& b, const Pose& p, const Look& look) {
  const Colour boots = look.robe ? look.second : mix(look.second, walnut, .75);
  for (const int i : {0, 1}) {
    // The depth of the hip decides which leg is farther away; it gets the lower group and is drawn
    // behind the other. On a mount the far one is left out.
    const double side = d.depth(b.thigh[i]);
    if (p.riding && side < 0) continue;  // hidden by the mount
    d.group(p.riding ? 4 : side - 40);
    // The boot begins 40 percent of the way from knee to foot, and the ball of trim just above it
    // becomes its cuff.
    const Vec shin = b.knee[i] * .6 + b.foot[i] * .4;
    d.limbs({{b.thigh[i], 6.8}, {b.knee[i], 5.6}, {b.foot[i], 4.4}}, dim(look.second, .15));
    d.ball(shin + Vec{0, 2, 0}, 6.2, look.trim);
    d.limbs({{shin, 6.2}, {b.foot[i], 4.8}, {b.foot[i] + Vec{0, -.5, 6}, 4.2}}, boots);
  }
  d.group();
}

static void addSleeve(Doll& d, Vec shoulder, Vec elbow, Vec wrist, const Look& look) {
  const Vec low = wrist + Vec{0, -8, -1}, back = elbow * .25;
  d.limbs({{elbow, 6}, {wrist, 7}, {low, 6.4}}, look.second);
  // The outer sleeve ends three quarters of the way to the wrist, so the lining drawn before it
  // shows at the hand. Its line runs back to the elbow, which gives the cloth its hanging width.
  d.limbs({{shoulder, 6}, {elbow, 7}, {wrist * .75 + back, 7.4}, {low * .75 + back, 7}, {elbow, 6}}, look.cloth);
}

static void addArm(Doll& d, const Bones& b, int i, const Look& look) {
  // The wrist lies at 70 percent of the way from elbow to hand. `out` points away from the body: 2
  // for arm 0 and -2 for arm 1.
  const Vec shoulder = b.shoulder[i], elbow = b.elbow[i], hand = b.hand[i], wrist = elbow * .3 + hand * .7, out{i ? -2. : 2., 0, 0};
  // The near arm goes over the torso, the far one behind it.
  d.group(d.depth(shoulder) > 0 ? 14 : -5);
  d.limb(wrist, hand, 3.4, 4.2, look.skin);
  if (look.robe) {
    addSleeve(d, shoulder, elbow, wrist, look);
  } else {
    d.limbs({{shoulder, 6}, {elbow, 5.2}, {wrist, 4}}, look.cloth);
    d.ball(elbow * .6 + hand * .4, 5.4, look.trim);
    d.limb(elbow * .5 + hand * .5, wrist, 5.4, 4.6, look.armour ? look.plate : walnut);
  }
  if (look.armour)
    for (const double step : {0., 5.5}) {
      // The trim is .4 larger and 1.5 lower than the plate that follows, so a rim remains visible
      // below it.
      d.ball(shoulder + out + Vec{0, step - 1.5, 0}, 9 - step * .4, look.trim, .85);
      d.ball(shoulder + out + Vec{0, step, 0}, 8.6 - step * .4, look.plate, .85);
    }
  d.group();
}

// Collar, sash and buckle.
static void addFront(Doll& d, const Bones& b, const Pose& p, const Look& look, Vec waist) {
  const Colour edge = look.armour ? look.trim : look.second;
  d.strip({b.chest + Vec{-5, 6, 5}, b.chest + Vec{-2.5, 0, 8}, b.chest + Vec{0, -5, 9}}, edge, 3, 3);
  d.strip({b.chest + Vec{4, 2, 6.5}, b.chest + Vec{1, -4, 9}, waist + Vec{-6, 4, 7}}, edge, 3.2, 3.1);
  d.strip({waist + Vec{1, 0, 9}, waist + Vec{3, -10, 12}, waist + Vec{1, -21, 13 - p.wind * 2}}, edge, 3.6, 3);
  d.strip({waist + Vec{-1, 0, 9}, waist + Vec{-3, -8, 12}, waist + Vec{-4, -16, 13 - p.wind * 3}}, edge, 3, 2.9);
  d.ball(waist + Vec{0, .5, 9}, 3.4, look.armour ? vermilion : jade, 1, 5);
}

static void addCape(Doll& d, Vec chest, double wind, const Look& look) {
  const auto at = [&](double x, double y, double z) { return chest + Vec{x, y, z}; };
  // Wind counts nothing at the shoulders, once halfway down and twice at the hem, so the cape
  // swings from its upper edge. addTorso passes -5 times the pose's wind: at wind 1 the hem flies
  // 10 further back.
  d.shape({at(-10, 4, -7), at(10, 4, -7), at(16, -30, -14 + wind), at(14, -56, -15 + wind * 2), at(0, -59, -17 + wind * 2),
           at(-14, -56, -15 + wind * 2), at(-16, -30, -14 + wind)},
          dim(look.cloth, .22), -6);
  d.strip({at(-14, -53, -15 + wind * 2), at(0, -56, -17 + wind * 2), at(14, -53, -15 + wind * 2)}, look.trim, 2.4, -3);
}

static void addQuiver(Doll& d, Vec chest, const Look& look) {
  const auto at = [&](double x, double y) { return chest + Vec{x, y, -11}; };
  // Arrows at -4, tube at -3 and rim at -2.8 keep the shafts inside the quiver.
  for (const double x : {-9., -5., -12.}) d.limb(at(x, 14 + x * .4), at(x * .7, 4), 2.4, .8, x < -10 ? vermilion : ivory, -4);
  d.limb(at(-7, 4), at(7, -24), 4.6, 3.8, walnut, -3);
  d.limb(at(-6.5, 3), at(-5.5, 1), 5, 5, look.trim, -2.8);
}

static void addTorso(Doll& d, const Bones& b, const Pose& p, const Look& look) {
  const Vec waist = b.hip + Vec{0, 6, 0};
  // The foot farther from the middle sets the width of a robe: at z = 20 it gives 30 and a flare
  // of 25.5, while at z = 10 the least flare of 21 holds.
  const double toes = std::max(std::abs(b.foot[0].z), std::abs(b.foot[1].z)) + 10;
  const double slim = look.woman ? .84 : 1, hem = look.robe ? 8 : 27;
  // The robe is wide enough for the feet at each step.
  const double flare = !look.robe ? look.woman ? 19 : 16 : p.riding ? 21 : std::max(21., toes * .85);
  const Vec low = p.riding ? b.hip + Vec{0, -9, 3} : Vec{0, hem + p.rise, -p.wind * 2};
  // The lining hangs 4 lower than the robe, so a strip of the second colour shows under the hem.
  if (look.robe) d.wrap(waist, 9, low + Vec{0, -4, 0}, flare, look.second, -.5);
  d.wrap(waist, 10 * slim, low, flare, look.cloth, 0, look.robe || look.woman ? look.second : look.trim);
  d.wrap(b.chest + Vec{0, 4.5, 0}, 12.5 * slim, waist, 10 * slim, look.armour ? look.plate : look.cloth, 1);
  d.wrap(waist + Vec{0, 3.5, 0}, 10.6 * slim, waist + Vec{0, -2, 0}, 11 * slim, look.armour ? look.cloth : look.trim, 1.5);
  if (look.armour && !p.riding)
    for (const double side : {-1., 1.})
      d.shape({waist + Vec{side * 6, -1, 7}, waist + Vec{side * 12, -1, 0}, waist + Vec{side * 16, -17, 1}, waist + Vec{side * 9, -20, 9}},
              look.plate, 2);
  if (std::cos(d.turn) > 0) addFront(d, b, p, look, waist);
  if (look.armour && !p.riding) addCape(d, b.chest, -p.wind * 5, look);
  if (look.arm == Arm::Bow) addQuiver(d, b.chest, look);
}

// Changes the pen's matrix and leaves it so; callers have to save before and restore after. The
// figure turns by about 81 degrees around its feet, head to the left, and the shift of 50 to the
// right brings its middle back near the old place.
void layDown(cairo_t* pen, Point foot, double size, const Pose& pose) {
  if (!pose.lying) return;
  cairo_translate(pen, foot.x + 50 * size, foot.y - 2);
  cairo_rotate(pen, -1.42);
  cairo_translate(pen, -foot.x, -foot.y);
}

void drawBody(cairo_t* pen, Point foot, double turn, const Pose& pose, const Look& look, double size) {
  cairo_save(pen);
  layDown(pen, foot, size, pose);
  {
    Doll doll(pen, foot, turn, size);
    const Bones bones = bonesOf(pose);
    addLegs(doll, bones, pose, look);
    addTorso(doll, bones, pose, look);
    for (const int i : {0, 1}) addArm(doll, bones, i, look);
    addHead(doll, bones, pose, look);
    addCostume(doll, bones, pose, look);
  }
  cairo_restore(pen);
}

void drawWings(cairo_t* pen, Point foot, double turn, const Pose& pose, Colour colour, double size) {
  cairo_save(pen);
  layDown(pen, foot, size, pose);
  {
    Doll doll(pen, foot, turn, size);
    const Vec root = bonesOf(pose).chest + Vec{0, -4, -9};
    for (const double side : {-1., 1.})
      for (int i = 5; i >= 0; --i) {  // feathers, the lowest first
        // The angles run from -.55 for the lowest feather to 1.15 for the highest, and the lengths
        // from 26.5 to 54.
        const double angle = 1.15 - i * .34 + pose.wind * .08, length = 54 - i * 5.5;
        const Vec tip = root + Vec{side * std::cos(angle) * length, std::sin(angle) * length, -10. - i};
        // The bulge stands at a right angle to the feather, so adding and subtracting it gives the
        // two sides of the blade.
        const Vec bulge{-side * std::sin(angle) * 7, std::cos(angle) * 7, 0}, middle = root * .45 + tip * .55;
        doll.shape({root + Vec{side * 3, 0, 0}, middle + bulge, tip, middle + bulge * -1}, mix(light(colour, .55), colour, i / 5.),
                   -i * .1);
      }
  }
  cairo_restore(pen);
}

void castShadow(cairo_t* pen, Point foot, double size) { glow(pen, foot, 32 * size, 10 * size, fade(night, .5)); }

void drawPerson(cairo_t* pen, Point foot, double turn, const Person& person, double size) {
  const Look& look = person.look;
  // One pose serves body, wings and weapon, so they stay together in each frame.
  const Pose pose = poseOf(person.action, person.t, look.arm, turn);
  const bool away = std::cos(turn) < 0;
  const auto wings = [&] {
    if (person.winged) drawWings(pen, foot, turn, pose, look.trim, size);
  };
  const auto weapon = [&] { drawWeapon(pen, foot, turn, pose, look.arm, vermilion, size); };
  // Wings sit on the back and the weapon is held in front, so the two change places around the
  // body when the person turns away.
  away ? weapon() : wings();
  drawBody(pen, foot, turn, pose, look, size);
  away ? wings() : weapon();
}

}  // namespace art
