// Animals on four legs.
#include "pictures/world/creature.h"

namespace art {

namespace {

struct Beast {
  Doll& d;
  const Creature& c;
  Moment m;
  double wave = std::sin(2 * pi * m.t), walk = m.action == Action::Walk ? 1 : 0, blow = m.action == Action::Attack ? std::sin(pi * m.t) : 0;
  double r = 15 * c.bulk, half = 15 + 5 * c.bulk, high = 20 * c.legs + r * .8 + wave * .7;
  Vec rump{0, high, -half}, chest{0, high + 2 + blow * 8, half + blow * 8};
  bool steed = c.snout > 1.5;  // a small head on a long neck, with the face hanging down
  double headSize = steed ? 12 : 15 + 2 * c.bulk;
  Vec head = chest + Vec{0, 10 + 12 * (c.legs - .7) + blow * 4 + r * .3, r * .5 + 8} + (steed ? Vec{0, 9, 5} : Vec{0, 0, 0});
  Colour mane = mix(c.second, dim(c.coat, .5), c.crest == Crest::None ? 1 : .15);
  bool towards = std::cos(d.turn) > 0;

  void legs() const {
    for (int i = 0; i < 4; ++i) {
      const bool front = i < 2;
      const double side = i % 2 ? -1 : 1, step = std::sin(2 * pi * m.t + (i == 1 || i == 2 ? pi : 0)) * 9 * walk,
                   reached = front ? blow : 0;
      const Vec top = (front ? chest : rump) + Vec{side * r * .5, -r * .25, 0};
      const Vec paw{side * r * .58, std::max(0., step * .4) + 3 + reached * 12, top.z + step + reached * 10};
      const Vec knee = (top + paw) * .5 + Vec{0, 0, front ? 1. : -4.};
      const bool far = side * std::sin(d.turn) > 0;
      d.group(far ? -60 + front : -30 + front);  // the body covers where they begin
      d.limbs({{top, r * .5}, {knee, r * .3}, {paw, r * .26}}, dim(c.coat, far ? .26 : .06));
      d.limb(paw, paw + Vec{0, -1, 3}, r * .29, r * .27, c.legs > 1.2 ? walnut : light(c.coat, .35));
    }
    d.group();
  }
  void tail() const {
    const Vec root = rump + Vec{0, r * .35, -r * .75};
    const double hangs = steed ? -28 : c.legs > 1.2 ? -14 : 22;
    if (c.bushy)
      d.limbs({{root, 4.5}, {root + Vec{wave * 3, 7 + hangs * .1, -12}, 8.5}, {root + Vec{wave * 6, hangs, -21}, 2}},
              c.maned ? mane : dim(c.coat, .06), towards ? -20 : 20);
    else d.strip({root, root + Vec{wave * 2, 6, -8}, root + Vec{wave * 5, 16, -12}}, dim(c.coat, .25), 4, towards ? -20 : 20);
  }
  // Back, neck and head in one piece, so that no seam divides them.
  void body() const {
    d.group(0);
    d.limbs({{rump, r * .95},
             {(rump + chest) * .5 + Vec{0, r * .02, 0}, r * .96},
             {chest, r * 1.04},
             {head + Vec{0, -headSize * .25, -headSize * .3}, headSize * .78}},
            c.coat);
    d.add(0, [*this] {  // a pale belly and chest
      const Point p = d.at(chest + Vec{0, -r * .5, r * .55});
      if (towards) glow(d.pen, p, r * d.size, r * .75 * d.size, fade(light(c.coat, .6), .55));
    });
    if (c.striped) stripes();
    d.group();
  }
  void stripes() const {
    for (double at = -.95; at < .6; at += .36) {
      const double near = d.turn < pi / 2 ? -1 : -.8;
      const Vec top{0, high + r * .93, half * at}, side{near * r * .8, high + r * .15, half * at + 2};
      d.strip({top, (top + side) * .5 + Vec{near * 3, 3, 0}, side}, dim(c.coat, .72), 3.2);
    }
  }
  void ears() const {
    const bool round = c.bulk > 1.1 && c.legs < 1.2;
    for (const double side : {-1., 1.}) {
      const Vec ear = head + Vec{side * headSize * .62, headSize * .68, -2};
      if (round) {
        d.ball(ear, headSize * .36, dim(c.coat, .12));
        if (towards) d.ball(ear + Vec{0, -1, 2}, headSize * .2, mix(c.coat, rose, .5), 1, .1);
      } else {
        d.shape({ear + Vec{-5, -3, 0}, ear + Vec{side * 4, headSize * .85, 0}, ear + Vec{6, -3, 0}}, dim(c.coat, .1), 0, false);
        if (towards)
          d.shape({ear + Vec{-2, -1, 1}, ear + Vec{side * 3.4, headSize * .55, 1}, ear + Vec{3, -1, 1}}, mix(c.coat, rose, .6), .1, false);
      }
    }
  }
  void longFace() const {
    const Vec mouth = head + Vec{0, -12, 19};
    d.limbs({{head, headSize}, {head + Vec{0, -7, 11}, 8.5}, {mouth, 7.5}}, c.coat);
    d.ball(mouth + Vec{0, -.5, 1}, 7, light(c.coat, .45));
    if (!towards) return;
    for (const double side : {-1., 1.}) d.ball(mouth + Vec{side * 3.2, 1, 5.5}, 1.2, dim(c.coat, .7));
    d.strip({head + Vec{0, 6, 10}, head + Vec{0, -1, 15}, mouth + Vec{0, 6, 2}}, ivory, 3);  // the blaze
    d.limbs({{head + Vec{0, 12, 0}, 4}, {head + Vec{0, 10, 7}, 3.5}, {head + Vec{0, 6, 11}, 1.2}}, mane);
    addEyes(d, head + Vec{0, 2, -2}, headSize * 1.04, walnut, m.action == Action::Hit || m.action == Action::Fall);
  }
  void face() const {
    const Vec nose = head + Vec{0, -headSize * .42, headSize * (.72 + .34 * c.snout)};
    d.limb(head + Vec{0, -headSize * .4, headSize * .45}, nose, headSize * .56, headSize * .4, light(c.coat, .5));
    d.ball(nose + Vec{0, 2.4, headSize * .3}, headSize * .18, ink, .8);
    addEyes(d, head + Vec{0, headSize * .2, 0}, headSize * 1.04, gold, m.action == Action::Hit || m.action == Action::Fall);
  }
  void front() const {
    d.group(towards ? 24 : -24);
    const Vec nape = steed ? head + Vec{0, -3, -17} : head + Vec{0, 0, -headSize};
    if (c.maned) d.limbs({{head + Vec{0, headSize * .9, -3}, 5}, {nape, 7}, {chest + Vec{0, r * .85, -8}, 4}}, mane);
    ears();
    if (steed) longFace();
    else d.ball(head, headSize, c.coat, .96);
    if (towards && !steed) face();
    addCrest(d, head, headSize, c);
    d.group();
  }
};

}  // namespace

void addBeast(Doll& doll, const Creature& creature, Moment moment) {
  const Beast beast{.d = doll, .c = creature, .m = moment};
  beast.legs();
  beast.tail();
  beast.body();
  beast.front();
}

}  // namespace art
