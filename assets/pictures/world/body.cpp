// Draws people's legs, arms, clothes and wings.
#include <algorithm>

#include "pictures/world/figure.h"

namespace art {

static void addLegs(Doll& doll, const Bones& bones, const Pose& pose, const Look& look) {
  // Under a robe the boots keep the second colour; without one they are three quarters walnut.
  Colour boots = look.hasRobe ? look.second : mix(look.second, walnut, .75);
  for (int i : {0, 1}) {
    double side = doll.depth(bones.thigh[i]);
    // The mount hides one leg, and the other takes a fixed group of 4. On foot, each leg's group
    // follows the depth of its own thigh.
    if (pose.isRiding && side < 0) continue;  // hidden by the mount
    doll.group(pose.isRiding ? 4 : side - 40);
    // The boot top lies 40% of the way from knee to foot. The trouser leg is about 5.1 thick
    // there, so the boot's 6.2 covers it.
    Vec shin = bones.knee[i] * .6 + bones.foot[i] * .4;
    doll.addBentLimb({{bones.thigh[i], 6.8}, {bones.knee[i], 5.6}, {bones.foot[i], 4.4}}, dim(look.second, .15));
    doll.addBall(shin + Vec{0, 2, 0}, 6.2, look.trim);
    doll.addBentLimb({{shin, 6.2}, {bones.foot[i], 4.8}, {bones.foot[i] + Vec{0, -.5, 6}, 4.2}}, boots);
  }
  doll.group();
}

static void addSleeve(Doll& doll, Vec shoulder, Vec elbow, Vec wrist, const Look& look) {
  // The sleeve hangs 8 below the wrist. Adding `back` to .75 of a point gives the spot 75% of the
  // way to it from the elbow, so the outer cloth stops short and the lining shows as a cuff.
  Vec low = wrist + Vec{0, -8, -1}, back = elbow * .25;
  doll.addBentLimb({{elbow, 6}, {wrist, 7}, {low, 6.4}}, look.second);
  doll.addBentLimb({{shoulder, 6}, {elbow, 7}, {wrist * .75 + back, 7.4}, {low * .75 + back, 7}, {elbow, 6}}, look.cloth);
}

static void addArm(Doll& doll, const Bones& bones, int i, const Look& look) {
  Vec shoulder = bones.shoulder[i], elbow = bones.elbow[i], hand = bones.hand[i];
  // The wrist lies 70% of the way from elbow to hand; the guard drawn below without a robe runs
  // from 50% to there.
  Vec wrist = elbow * .3 + hand * .7;
  Vec out{i ? -2. : 2., 0, 0};
  doll.group(doll.depth(shoulder) > 0 ? 14 : -5);
  doll.addLimb(wrist, hand, 3.4, 4.2, look.skin);
  if (look.hasRobe) {
    addSleeve(doll, shoulder, elbow, wrist, look);
  } else {
    doll.addBentLimb({{shoulder, 6}, {elbow, 5.2}, {wrist, 4}}, look.cloth);
    doll.addBall(elbow * .6 + hand * .4, 5.4, look.trim);
    doll.addLimb(elbow * .5 + hand * .5, wrist, 5.4, 4.6, look.hasArmour ? look.plate : walnut);
  }
  // Two overlapping shoulder plates: radius 8.6, then 6.4 and 5.5 higher. The trim ball of each is
  // .4 larger and 1.5 lower, which leaves a rim below the plate.
  if (look.hasArmour)
    for (double step : {0., 5.5}) {
      doll.addBall(shoulder + out + Vec{0, step - 1.5, 0}, 9 - step * .4, look.trim, .85);
      doll.addBall(shoulder + out + Vec{0, step, 0}, 8.6 - step * .4, look.plate, .85);
    }
  doll.group();
}

// Collar, sash and buckle.
static void addFront(Doll& doll, const Bones& bones, const Pose& pose, const Look& look, Vec waist) {
  Colour edge = look.hasArmour ? look.trim : look.second;
  doll.addStrip({bones.chest + Vec{-5, 6, 5}, bones.chest + Vec{-2.5, 0, 8}, bones.chest + Vec{0, -5, 9}}, edge, 3, 3);
  doll.addStrip({bones.chest + Vec{4, 2, 6.5}, bones.chest + Vec{1, -4, 9}, waist + Vec{-6, 4, 7}}, edge, 3.2, 3.1);
  // Wind moves the ends of the sash along z in the same direction as the coat's hem in addTorso,
  // so the cloth blows together.
  doll.addStrip({waist + Vec{1, 0, 9}, waist + Vec{3, -10, 12}, waist + Vec{1, -21, 13 - pose.wind * 2}}, edge, 3.6, 3);
  doll.addStrip({waist + Vec{-1, 0, 9}, waist + Vec{-3, -8, 12}, waist + Vec{-4, -16, 13 - pose.wind * 3}}, edge, 3, 2.9);
  doll.addBall(waist + Vec{0, .5, 9}, 3.4, look.hasArmour ? vermilion : jade, 1, 5);
}

// `wind` arrives already negated and scaled by addTorso. The middle corners take it once and the
// lower edge twice, so the cape swings from the shoulders.
static void addCape(Doll& doll, Vec chest, double wind, const Look& look) {
  auto at = [&](double x, double y, double z) { return chest + Vec{x, y, z}; };
  doll.addShape({at(-10, 4, -7), at(10, 4, -7), at(16, -30, -14 + wind), at(14, -56, -15 + wind * 2), at(0, -59, -17 + wind * 2),
                 at(-14, -56, -15 + wind * 2), at(-16, -30, -14 + wind)},
                dim(look.cloth, .22), -6);
  doll.addStrip({at(-14, -53, -15 + wind * 2), at(0, -56, -17 + wind * 2), at(14, -53, -15 + wind * 2)}, look.trim, 2.4, -3);
}

static void addQuiver(Doll& doll, Vec chest, const Look& look) {
  auto at = [&](double x, double y) { return chest + Vec{x, y, -11}; };
  // The shafts converge towards the quiver: the one at x = -9 runs from (-9, 10.4) to (-6.3, 4).
  // Only the one at -12 is vermilion.
  for (double x : {-9., -5., -12.}) doll.addLimb(at(x, 14 + x * .4), at(x * .7, 4), 2.4, .8, x < -10 ? vermilion : ivory, -4);
  doll.addLimb(at(-7, 4), at(7, -24), 4.6, 3.8, walnut, -3);
  doll.addLimb(at(-6.5, 3), at(-5.5, 1), 5, 5, look.trim, -2.8);
}

static void addTorso(Doll& doll, const Bones& bones, const Pose& pose, const Look& look) {
  Vec waist = bones.hip + Vec{0, 6, 0};
  // The 10 allows for the toes in front of the foot. A foot at z = 20 gives 30, hence a robe 25.5
  // wide; below about 14.7 the minimum of 21 applies.
  double toes = std::max(std::abs(bones.foot[0].z), std::abs(bones.foot[1].z)) + 10;
  double slim = (look.isWoman ? .84 : 1) * look.girth;
  double hem = look.hasRobe ? 8 : 27;
  // The robe is wide enough for the feet at each step.
  double flare = pose.isRiding ? 21 : std::max(21., toes * .85);
  // A short coat ends at height 27, well above the feet, so its width need not follow the step.
  if (!look.hasRobe) flare = look.isWoman ? 19 : 16;
  // On foot the hem is measured from the ground, but in the saddle from the hip, because the legs
  // no longer hang straight down.
  Vec low = pose.isRiding ? bones.hip + Vec{0, -9, 3} : Vec{0, hem + pose.rise, -pose.wind * 2};
  // The inner robe reaches 4 lower than the outer one, so a band of the second colour shows
  // beneath it.
  if (look.hasRobe) doll.addCloth(waist, 9, low + Vec{0, -4, 0}, flare, look.second, -.5);
  doll.addCloth(waist, 10 * slim, low, flare, look.cloth, 0, look.hasRobe || look.isWoman ? look.second : look.trim);
  doll.addCloth(bones.chest + Vec{0, 4.5, 0}, 12.5 * slim, waist, 10 * slim, look.hasArmour ? look.plate : look.cloth, 1);
  // The belt spans the waist from 3.5 above to 2 below and hides the seam between coat and upper
  // body.
  doll.addCloth(waist + Vec{0, 3.5, 0}, 10.6 * slim, waist + Vec{0, -2, 0}, 11 * slim, look.hasArmour ? look.cloth : look.trim, 1.5);
  if (look.hasArmour && !pose.isRiding)
    for (double side : {-1., 1.})
      doll.addShape(
          {waist + Vec{side * 6, -1, 7}, waist + Vec{side * 12, -1, 0}, waist + Vec{side * 16, -17, 1}, waist + Vec{side * 9, -20, 9}},
          look.plate, 2);
  // A positive cosine means that the figure faces the viewer; from behind, the collar and sash
  // would show through the back.
  if (std::cos(doll.turn) > 0) addFront(doll, bones, pose, look, waist);
  if (look.hasArmour && !pose.isRiding) addCape(doll, bones.chest, -pose.wind * 5, look);
  if (look.arm == Arm::Bow) addQuiver(doll, bones.chest, look);
}

// Callers must save the pen first, since this changes its transform and does not restore it. Cairo
// applies the last call first: the foot moves to the origin, the figure turns about 81 degrees to
// the left, and the shift of 50 centres it on its place again.
void layDown(cairo_t* pen, Point foot, double size, const Pose& pose) {
  if (!pose.isLying) return;
  cairo_translate(pen, foot.x + 50 * size, foot.y - 2);
  cairo_rotate(pen, -1.42);
  cairo_translate(pen, -foot.x, -foot.y);
}

void drawBody(cairo_t* pen, Point foot, double turn, const Pose& pose, const Look& look, double size) {
  cairo_save(pen);
  layDown(pen, foot, size, pose);
  {
    // The inner block ends the doll's life before cairo_restore(), so all its work on the pen
    // happens under layDown's transform.
    Doll doll(pen, foot, turn, size);
    Bones bones = bonesOf(pose);
    addLegs(doll, bones, pose, look);
    addTorso(doll, bones, pose, look);
    for (int i : {0, 1}) addArm(doll, bones, i, look);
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
    // The same pose gives the same bones as in drawBody, which keeps the wings fixed to the back,
    // even when lying.
    Vec root = bonesOf(pose).chest + Vec{0, -4, -9};
    for (double side : {-1., 1.})
      for (int i = 5; i >= 0; --i) {  // feathers, the lowest first
        // Feather 5 is 26.5 long and points about .55 radians downwards; feather 0 is 54 long and
        // points 1.15 upwards.
        double angle = 1.15 - i * .34 + pose.wind * .08, length = 54 - i * 5.5;
        Vec tip = root + Vec{side * std::cos(angle) * length, std::sin(angle) * length, -10. - i};
        // The bulge is at right angles to the feather, 7 to either side, and widens it just past
        // its middle.
        Vec bulge{-side * std::sin(angle) * 7, std::cos(angle) * 7, 0}, middle = root * .45 + tip * .55;
        doll.addShape({root + Vec{side * 3, 0, 0}, middle + bulge, tip, middle + bulge * -1}, mix(lighten(colour, .55), colour, i / 5.),
                      -i * .1);
      }
  }
  cairo_restore(pen);
}

void castShadow(cairo_t* pen, Point foot, double size) { drawGlow(pen, foot, 32 * size, 10 * size, fade(night, .5)); }

void drawPerson(cairo_t* pen, Point foot, double turn, const Person& person, double size) {
  const Look& look = person.look;
  // This must come before the drawing below, as the lambdas refer to `size` and need the scaled
  // value.
  size *= look.height;
  Pose pose = poseOf(person.action, person.t, look.arm, turn);
  bool away = std::cos(turn) < 0;
  auto wings = [&] {
    if (person.hasWings) drawWings(pen, foot, turn, pose, look.trim, size);
  };
  auto weapon = [&] { drawWeapon(pen, foot, turn, pose, look.arm, vermilion, size); };
  // Later drawing covers earlier: from behind, the wings lie over the body and the weapon under
  // it; from the front it is the reverse.
  if (away) weapon();
  else wings();
  drawBody(pen, foot, turn, pose, look, size);
  if (away) wings();
  else weapon();
}

}  // namespace art
