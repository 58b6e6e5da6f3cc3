// The parts that make the shape of each costume unmistakable: headwear, sashes, collars and cloaks over the plain clothes.
#include "pictures/world/figure.h"

namespace art {

namespace {

// Each costume method sets a group, which gives the depth for the parts added after it, and then
// adds those parts. The members are references, so a painter must not outlive the doll, bones,
// pose and look it was made from.
struct CostumePainter {
  Doll& doll;
  const Bones& bones;
  const Pose& pose;
  const Look& look;

  // Offsets follow the doll's own axes: y is up and z is towards its front, whichever way it is
  // turned.
  Vec head(double x, double y, double z) const { return bones.head + Vec{x, y, z}; }
  Vec chest(double x, double y, double z) const { return bones.chest + Vec{x, y, z}; }
  Vec sideways() const { return {std::cos(doll.turn), 0, std::sin(doll.turn)}; }  // the direction that is to the right for the viewer
  void onTopOfHead() const { doll.group(doll.depth(bones.head) + 30); }
  // Seen from behind, a cloak or sash is nearer to the viewer than the body, so it then gets a
  // depth in front of it.
  void behindBody() const { doll.group(std::cos(doll.turn) > 0 ? -50 : 16); }

  void feather(Vec root, Vec tip, Vec across, Colour colour) const {
    // The feather is widest at 60% of the way to the tip, and `across` is half of that width.
    Vec middle = root * .4 + tip * .6;
    doll.addShape({root, middle + across, tip, middle + across * -1}, colour);
  }
  void cloak(Colour colour, Colour hem, double hemWidth) const {
    // Positive wind pushes the hem backwards, the middle twice as far as the corners, so that the
    // cloak bulges. A rider's cloak ends higher, at -34 instead of -64.
    double blown = -pose.wind * 5;
    double low = pose.isRiding ? -34 : -64;
    Vec left = chest(-27, low, -12 + blown), middle = chest(0, low - 2, -27 + blown * 2);
    Vec right = chest(27, low, -12 + blown);
    behindBody();
    doll.addShape({chest(-13, 5, -5), chest(13, 5, -5), chest(22, low * .45, -10), right, middle, left, chest(-22, low * .45, -10)},
                  colour);
    doll.addStrip({left, middle, right}, hem, hemWidth);
  }

  // A floating sash that forms an arch behind the head, and a lotus crown.
  void immortal() const {
    double sway = pose.wind * 4;
    std::vector<Vec> sash = {chest(-29, -56, -5 - sway), chest(-23, -42, -4), chest(-31, -20, -3),      chest(-24, 0, -4),
                             chest(-36, 32, -4),         chest(0, 60, -5),    chest(36, 32, -4),        chest(24, 0, -4),
                             chest(31, -20, -3),         chest(23, -42, -4),  chest(29, -56, -5 - sway)};
    behindBody();
    // The wider, darker strip comes first and leaves a rim around the lighter one.
    doll.addStrip(sash, dim(look.cloth, .5), 6.4);
    doll.addStrip(sash, lighten(rose, .25), 4.6);
    onTopOfHead();
    // The petals go from the outside to the middle and get taller: the tips lie at 27.9, 32.1 and
    // 37 above the head's centre.
    for (double out : {-13., 13., -7., 7., 0.})
      feather(head(out * .3, 18, 2), head(out * 1.2, 37 - std::abs(out) * .7, 2), sideways() * 4, look.trim);
    doll.addBall(head(0, 20, 4), 3.2, jade);
  }

  // The men's cut of the same costume: a white cloak, and a small crown with a hairpin.
  void immortalMan() const {
    cloak(lighten(look.second, .75), gold, 3.4);
    onTopOfHead();
    doll.addLimb(head(-16, 25, -2), head(16, 25, -2), 1.6, 1.6, jade);
    doll.addCloth(head(0, 33, -2), 9, head(0, 18, -2), 7, gold);
    doll.addBall(head(0, 25, 7), 2.6, jade);
  }

  // A tall cap with two wings, and a collar cut like clouds.
  void courtier() const {
    Colour silk = mix(night, azure, .3);
    doll.group(doll.depth(bones.chest) + 6);
    // Subtracting the turn keeps the collar on the viewer's side of the neck: angle 0 faces the
    // viewer at every turn.
    for (double angle : {-1.7, 1.7, -.85, .85, 0.})
      doll.addBall(chest(13 * std::sin(angle - doll.turn), -std::cos(angle), 9 * std::cos(angle - doll.turn)), 6.2, lighten(azure, .2), .8);
    onTopOfHead();
    // Multiplying the wind by `side` raises one wing of the cap while it lowers the other.
    for (double side : {-1., 1.}) doll.addLimb(head(side * 12, 19, -6), head(side * 35, 22 + pose.wind * side, -2), 1.6, 4.4, silk);
    doll.addLimb(head(0, 22, -5), head(0, 28, -5), 13, 11.5, silk);
    doll.addCloth(head(0, 24, 0), 17, head(0, 13, 0), 23, silk, 0, gold);
    // The group lies in front of the whole head, so the gem would shine through from behind
    // without this condition.
    if (std::cos(doll.turn) > 0) doll.addBall(head(0, 19, 14), 3.6, jade);
  }

  // Feathers as a skirt, on the shoulders and in the hair.
  void dancer() const {
    Vec waist = bones.hip + Vec{0, 5, 0};
    for (double length : {pose.isRiding ? 16. : 33., pose.isRiding ? 10. : 19.})
      for (int i = 0; i < 10; ++i) {
        Vec out{std::sin(i * pi / 5), 0, std::cos(i * pi / 5)};
        // Feathers on the far side go behind the body. On the near side, the shorter layer must
        // cover the longer one: when standing, it gets 4 - 1.9 = 2.1 against 4 - 3.3 = .7.
        doll.group(doll.depth(out) * 4 + (doll.depth(out) > 0 ? 4 - length * .1 : -8));
        feather(waist + out * 8, waist + out * (12 + length * .5) + Vec{0, -length, -pose.wind * 2}, sideways() * 5.5,
                length > 19 ? lighten(azure, .45) : look.trim);
      }
    for (int i : {0, 1}) {
      // The feathers of the nearer shoulder go in front of the body, those of the other one behind
      // it.
      doll.group(doll.depth(bones.shoulder[i]) > 0 ? 15 : -4);
      for (double up : {-7., 1., 9.}) feather(bones.shoulder[i], bones.shoulder[i] + Vec{i ? -21. : 21., up, -4}, {0, 4, 0}, look.trim);
    }
    doll.group(doll.depth(bones.head) + 6);
    for (double out : {-18., 18., 0.})
      feather(head(0, 16, -6), head(out, 47 - std::abs(out) * .4, -14 - pose.wind * 3), sideways() * 5,
              out == 0 ? lighten(azure, .3) : rose);
  }

  // A cloak with a fur collar, and a fur hat.
  void wanderer() const {
    Colour fur = lighten(ivory, .6);
    cloak(look.trim, fur, 6);
    doll.group(doll.depth(bones.chest) + 6.5);
    // sideways() spreads the fur across the view, so the collar keeps its width at every turn. Its
    // ends rise to 3.9, while the middle sits at -1.
    for (double out : {-14., 14., -8., 8., 0.}) doll.addBall(chest(0, std::abs(out) * .35 - 1, 0) + sideways() * out, 6.4, fur);
    onTopOfHead();
    doll.addBall(head(0, 19, 0), 18, look.trim, .72);
    doll.addLimb(head(0, 31, 0), head(0, 39, 0), 3.4, .8, gold);
    doll.addStrip({head(0, 33, 0), head(0, 31, -16), head(0, 16, -26 - pose.wind * 3)}, vermilion, 3);
    for (double out : {-19., 19., -12., 12., -4., 4.}) doll.addBall(head(0, 12 - std::abs(out) * .1, 0) + sideways() * out, 5.8, fur);
  }

  // A flat crown hung with beads, golden horns on the shoulders and a train.
  void sovereign() const {
    cloak(dim(vermilion, .25), gold, 3.4);
    for (int i : {0, 1}) {
      Vec shoulder = bones.shoulder[i];
      Vec out{i ? -1. : 1., 0, 0};
      doll.group(doll.depth(shoulder) > 0 ? 15 : -4);
      doll.addBentLimb({{shoulder + out * 2, 7}, {shoulder + out * 14 + Vec{0, 2, 0}, 4.4}, {shoulder + out * 22 + Vec{0, 11, 0}, 1}},
                       gold);
    }
    onTopOfHead();
    doll.addCloth(head(0, 31, 0), 10, head(0, 17, 0), 14, gold);
    // The beads hang along the front and back edges of the board and follow its tilt: 2.4 higher
    // in front, 2.4 lower at the back. The lowest bead of each string is red.
    for (double end : {-24., 24.})
      for (double x : {-11., 0., 11.})
        for (double y : {29., 25., 21.}) doll.addBall(head(x, y + end * .1, end), 1.7, y == 21 ? vermilion : lighten(gold, .4));
    doll.addShape({head(-14, 31, -25), head(14, 31, -25), head(14, 35, 25), head(-14, 35, 25)}, dim(look.cloth, .3), 0, false);
  }
};

}  // namespace

void addCostume(Doll& doll, const Bones& bones, const Pose& pose, const Look& look) {
  CostumePainter painter{doll, bones, pose, look};
  switch (look.costume) {
    case Costume::None: break;
    // This is the only costume whose cut depends on isWoman.
    case Costume::Immortal: look.isWoman ? painter.immortal() : painter.immortalMan(); break;
    case Costume::Courtier: painter.courtier(); break;
    case Costume::Dancer: painter.dancer(); break;
    case Costume::Wanderer: painter.wanderer(); break;
    case Costume::Sovereign: painter.sovereign(); break;
  }
  // The methods leave their last group set, so it is ended here, before the caller adds other
  // parts to the doll.
  doll.group();
}

}  // namespace art
