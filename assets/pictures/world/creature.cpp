/*
 * Turns a name into the description of a creature, and draws such a creature on a doll.
 * creatureNamed picks a row from the table of kinds and then adjusts it by further words of the
 * name. drawCreature places the whole body, lets addCreature hand over to the function for the
 * body plan, and relies on the doll's destructor to paint the collected parts. addEyes and
 * addCrest add pieces relative to the centre and radius of a head. drawCreaturesHead uses the
 * centre and radius that addCreature returns to fit the head into a given circle.
 */
#include "pictures/world/creature.h"

#include "pictures/name.h"
#include "pictures/world/figure.h"
#include "pictures/world/head.h"

namespace art {

namespace {

constexpr Colour fur(uint32_t value) { return hex(value); }

struct Kind {
  const char* words;
  Creature creature;
};
// Fields that a row leaves out keep the defaults of Creature, such as the plan of the mushroom and
// the ghost. The initialisers must follow the order in which Creature and Look declare their
// members, so `.size` has to stand before `.look`. A name can fit several rows: 虎灵 is listed for
// the tiger, but 灵 alone belongs to the ghost. bestMatch decides between them.
const Kind CREATURE_KINDS[] = {
    {"狼 犬 狗 wolf", {.plan = Plan::Beast, .coat = fur(0x8A8F9C), .bulk = .95, .snout = 1.2, .tail = Tail::Bushy, .mane = Mane::Neck}},
    {"狐 fox",
     {.plan = Plan::Beast, .coat = fur(0xE08A45), .bulk = .82, .legs = .9, .snout = 1.25, .tail = Tail::Bushy, .marks = Marks::Tips}},
    {"猪 豚 boar",
     {.plan = Plan::Beast,
      .coat = fur(0x7A5A48),
      .crest = Crest::Tusks,
      .bulk = 1.3,
      .legs = .7,
      .muzzle = Muzzle::Pig,
      .ears = Ears::Drooping,
      .tail = Tail::Tuft,
      .mane = Mane::Neck}},
    {"虎 虎灵 tiger",
     {.plan = Plan::Beast,
      .coat = fur(0xE5A24A),
      .bulk = 1.15,
      .legs = .95,
      .muzzle = Muzzle::Cat,
      .ears = Ears::Round,
      .marks = Marks::Stripes,
      .size = 1.1}},
    {"豹 leopard",
     {.plan = Plan::Beast,
      .coat = fur(0xE5B25A),
      .bulk = 1.02,
      .legs = 1.05,
      .muzzle = Muzzle::Cat,
      .ears = Ears::Round,
      .marks = Marks::Spots,
      .size = 1.1}},
    {"狮 lion",
     {.plan = Plan::Beast,
      .coat = fur(0xE5A24A),
      .second = fur(0x9A5527),
      .bulk = 1.15,
      .muzzle = Muzzle::Cat,
      .ears = Ears::Round,
      .tail = Tail::Tuft,
      .mane = Mane::Ring,
      .size = 1.1}},
    {"熊 bear",
     {.plan = Plan::Beast,
      .coat = fur(0x6B4B3A),
      .bulk = 1.5,
      .legs = .8,
      .snout = .8,
      .ears = Ears::Round,
      .tail = Tail::Stub,
      .size = 1.1}},
    {"鹿 deer",
     {.plan = Plan::Beast,
      .coat = fur(0xC98F5A),
      .crest = Crest::Antlers,
      .bulk = .92,
      .legs = 1.45,
      .snout = 1.1,
      .ears = Ears::Drooping,
      .tail = Tail::Stub,
      .marks = Marks::Spots}},
    {"马 驹 horse",
     {.plan = Plan::Beast,
      .coat = fur(0xA8653C),
      .bulk = 1.1,
      .legs = 1.45,
      .muzzle = Muzzle::Horse,
      .tail = Tail::Bushy,
      .mane = Mane::Neck,
      .size = 1.1}},
    {"麒麟 麟 qilin",
     {.plan = Plan::Beast,
      .coat = jade,
      .second = fur(0xF6D98A),
      .crest = Crest::Horns,
      .bulk = 1.15,
      .legs = 1.3,
      .muzzle = Muzzle::Dragon,
      .ears = Ears::Drooping,
      .tail = Tail::Bushy,
      .mane = Mane::Neck,
      .marks = Marks::Scales,
      .size = 1.1}},
    {"牛 ox",
     {.plan = Plan::Beast,
      .coat = fur(0x8C6A50),
      .crest = Crest::BullHorns,
      .bulk = 1.35,
      .legs = .9,
      .muzzle = Muzzle::Ox,
      .ears = Ears::Drooping,
      .tail = Tail::Tuft}},
    {"猫 cat",
     {.plan = Plan::Beast,
      .coat = fur(0xF3EADC),
      .second = fur(0xE0924A),
      .bulk = .82,
      .legs = .62,
      .muzzle = Muzzle::Cat,
      .marks = Marks::Patches,
      .size = .9}},
    {"兔 rabbit",
     {.plan = Plan::Beast,
      .coat = fur(0xE8DCCB),
      .bulk = .82,
      .legs = .55,
      .muzzle = Muzzle::Cat,
      .ears = Ears::Long,
      .tail = Tail::Stub,
      .size = .85}},
    {"鼠 mouse", {.plan = Plan::Beast, .coat = fur(0xB9A08A), .bulk = .72, .legs = .5, .snout = 1.3, .ears = Ears::Round, .size = .95}},
    {"龙 蛟 dragon", {.plan = Plan::Snake, .coat = fur(0x5FA06B), .second = fur(0xF3E2B0), .crest = Crest::Horns, .size = 1.15}},
    {"蛇 蟒 虫 snake", {.plan = Plan::Snake, .coat = fur(0x5FA06B), .second = fur(0xF3E2B0)}},
    {"蝠 bat", {.plan = Plan::Flyer, .coat = fur(0x6D5A86)}},
    {"蝶 蛾 butterfly", {.plan = Plan::Butterfly, .coat = fur(0xE3A0B4)}},
    {"鸟 鹤 雀 bird", {.plan = Plan::Flyer, .coat = fur(0xC98A4B), .tail = Tail::Bushy}},
    {"鹰 雕 eagle", {.plan = Plan::Flyer, .coat = fur(0x8A5F3A), .tail = Tail::Bushy, .marks = Marks::Tips, .size = 1.1}},
    {"凤 phoenix", {.plan = Plan::Flyer, .coat = vermilion, .second = gold, .crest = Crest::Plumes, .tail = Tail::Train}},
    {"石 岩 傀 stone", {.plan = Plan::Giant, .coat = stone}},
    {"树 木 tree", {.plan = Plan::Tree, .coat = fur(0x85603F)}},
    {"僵 尸 zombie",
     {.plan = Plan::Person,
      .look = {.cloth = hex(0x3F5573),
               .second = hex(0x5A4638),
               .hair = hex(0x3A2E2E),
               .style = Hair::Short,
               .hat = Hat::Cap,
               .mood = Mood::Weary,
               .hasRobe = true,
               .skin = hex(0xA9C3A4)}}},
    {"枯骨 skeleton",
     {.plan = Plan::Person,
      .look = {.cloth = hex(0x5E5866),
               .second = hex(0xEFE9DA),
               .hair = ink,
               .style = Hair::Bald,
               .arm = Arm::Sword,
               .isSkeleton = true,
               .skin = hex(0xEFE9DA)}}},
    {"贼 匪 盗 bandit",
     {.plan = Plan::Person,
      .look = {.cloth = hex(0x7C6A4E),
               .second = hex(0x5A4638),
               .hair = hex(0x3A2E2E),
               .style = Hair::Short,
               .arm = Arm::Sword,
               .hat = Hat::Straw,
               .mood = Mood::Fierce}}},
    {"魔 demon",
     {.plan = Plan::Person,
      .look = {.cloth = hex(0x7C3A4E),
               .second = hex(0x5A4638),
               .hair = hex(0x7A2B2B),
               .style = Hair::Short,
               .arm = Arm::Spear,
               .hat = Hat::Horns,
               .mood = Mood::Fierce,
               .hasArmour = true,
               .skin = hex(0xD08A7A)}}},
    {"巫 sorcerer",
     {.plan = Plan::Person,
      .look = {.cloth = hex(0x54486E),
               .second = hex(0x8A7650),
               .hair = hex(0xB9B4C4),
               .style = Hair::Long,
               .arm = Arm::Staff,
               .mood = Mood::Fierce,
               .hasRobe = true}}},
    {"兵 将 卫 妖人 guard",
     {.plan = Plan::Person,
      .look = {.cloth = hex(0x5F6A86),
               .second = hex(0x5A4638),
               .hair = hex(0x3A2E2E),
               .style = Hair::Knot,
               .arm = Arm::Spear,
               .mood = Mood::Grave,
               .hasArmour = true}}},
    {"紫霞童子",
     {.plan = Plan::Person, .size = .85, .look = {.cloth = jade, .second = ivory, .hair = ink, .style = Hair::Knot, .hasRobe = true}}},
    {"紫霞童女",
     {.plan = Plan::Person, .size = .85, .look = {.cloth = jade, .second = ivory, .hair = ink, .style = Hair::Buns, .hasRobe = true}}},
    {"流云童子",
     {.plan = Plan::Person, .size = .85, .look = {.cloth = gold, .second = ivory, .hair = ink, .style = Hair::Knot, .hasRobe = true}}},
    {"流云童女",
     {.plan = Plan::Person, .size = .85, .look = {.cloth = gold, .second = ivory, .hair = ink, .style = Hair::Buns, .hasRobe = true}}},
    {"仙童 boy",
     {.plan = Plan::Person,
      .size = .85,
      .look = {.cloth = hex(0xD9694F), .second = ivory, .hair = ink, .style = Hair::Knot, .hasRobe = true}}},
    {"仙女 仙子 girl",
     {.plan = Plan::Person,
      .size = .85,
      .look = {.cloth = hex(0xE3A0B4), .second = ivory, .hair = ink, .style = Hair::Buns, .hasRobe = true}}},
    {"菇 蘑 mushroom", {.coat = fur(0xF1DFC2), .second = vermilion, .crest = Crest::Cap}},
    {"灵芝", {.coat = fur(0xF4E3C4), .second = fur(0x9C3F2C), .crest = Crest::Shelves}},
    {"草 花 叶 plant", {.coat = fur(0x8DBF5C), .crest = Crest::Leaves}},
    {"魂 鬼 火 灵 ghost", {.coat = fur(0x9CC7DA), .crest = Crest::Flame}},
};

struct NamedColour {
  const char* words;
  Colour colour;
};
// These replace the colour of the kind. 萤火 stands in the blue row although 火 alone is red, so such
// a name fits two rows, and bestMatch decides.
constexpr NamedColour NAMED_COLOURS[] = {{"赤 火 红 炎 血 red", vermilion},    {"青 碧 翠 green", jade}, {"白 雪 冰 white", hex(0xE9E6E2)},
                                         {"黑 暗 夜 玄 black", hex(0x4A4458)}, {"蓝 萤火 blue", azure},  {"金 黄 gold", gold},
                                         {"紫 毒 幽 purple", hex(0x8D74B0)}};

}  // namespace

// The order matters: the kind comes first, because copying it sets all fields, then the named
// colour, then the flags. The changes for a king come last, as they build on the kind's size.
Creature creatureNamed(std::string_view text) {
  static constexpr Colour COMMON_COLOURS[] = {hex(0x7FA65A), hex(0xC98A4B), hex(0x7D9FB8), hex(0xB56C74), hex(0x8D74B0), hex(0x5FA08C)};
  Name name(text);
  const Kind* kind = bestMatch(CREATURE_KINDS, name);
  // Without a matching row, the seed of the text picks one of six coats: a seed of 14 gives 14 % 6
  // = 2, the third colour.
  Creature creature = kind ? kind->creature : Creature{.coat = COMMON_COLOURS[seedOf(text) % std::size(COMMON_COLOURS)]};
  // Both branches are lvalues, so the assignment goes into the chosen field: a person gets other
  // clothes and keeps the skin, while other creatures change their coat.
  if (const NamedColour* namedColour = bestMatch(NAMED_COLOURS, name))
    (creature.plan == Plan::Person ? creature.look.cloth : creature.coat) = namedColour->colour;
  if (name.has("三尾")) creature.tails = 3;
  if (name.has("九尾")) creature.tails = 9;
  creature.isAsleep = name.has("沉睡");
  creature.isBurning = name.has("火 焰 炎");
  if (creature.isBurning && creature.mane == Mane::Neck)
    creature.mane = Mane::Ring;  // so that a fire animal differs from its plain kind even in grey
  // 喽啰 cancels the king's words, so a name with both 王 and 喽啰 gets neither the crown nor the extra
  // size.
  creature.isKing = name.has("王 首领 霸 帝 boss king") && !name.has("喽啰");
  if (creature.isKing) {
    // This multiplies the size of the kind, so a tiger grows from 1.1 to 1.65.
    creature.size *= 1.5;
    creature.mood = Mood::Fierce;
  }
  return creature;
}

void addEyes(Doll& doll, Vec head, double r, Colour iris, Mood mood, bool eyesClosed) {
  // The lambda runs later, when the doll paints its parts, so it copies the arguments. Only the
  // doll is captured by reference. The extra depth of 1 keeps the eyes in front of the head.
  doll.add(doll.depth(head) + 1, [=, &doll] {
    Head h{doll.pen, doll.toScreen(head), r * doll.size, doll.turn};
    for (double side : {-.55, .55}) drawEye(h, side, Look{.cloth = iris, .hair = ink, .mood = mood}, eyesClosed);
  });
}

static void addLeaves(Doll& doll, Vec head, double r) {
  // Seven leaves fan out from -1.2 to 1.2 radians, where 0 is upright. The limit of 1.3 leaves
  // room for rounding errors in the sum, which might otherwise drop the last leaf.
  for (double a = -1.2; a < 1.3; a += .4) {
    Vec root = head + Vec{0, r * .7, 0};
    Vec tip = root + Vec{std::sin(a) * r * 1.3, std::cos(a) * r * 1.3, 0};
    Vec middle = (root + tip) * .5;
    // This is perpendicular to the direction (sin a, cos a) of the leaf, which is therefore widest
    // halfway, by .3 r to each side.
    Vec bulge{std::cos(a) * r * .3, -std::sin(a) * r * .3, 0};
    doll.addShape({root, middle + bulge, tip, middle + bulge * -1}, mix(leaf, jade, std::abs(a) * .5), 3 - std::abs(a));
  }
}

static void addKingsCrown(Doll& doll, Vec head, double r) {
  // The crown is drawn flat on the screen, so it shows its front at every turn of the doll.
  doll.add(doll.depth(head) + 20, [=, &doll] {
    Point p = doll.toScreen(head + Vec{0, r * .95, 0});
    // Only the crown's position goes through toScreen, so the doll's size must be multiplied in
    // here. Negative y is up: with w = 10, the middle spike ends 18 above the base.
    double w = r * .5 * doll.size;
    std::vector<Point> edge;
    for (Point on : {Point{-1, 0}, {-1.3, -1.3}, {-.5, -.7}, {0, -1.8}, {.5, -.7}, {1.3, -1.3}, {1, 0}})
      edge.push_back({p.x + on.x * w, p.y + on.y * w});
    addPolygon(doll.pen, edge);
    fillShaded(doll.pen, gold);
    addOval(doll.pen, {p.x, p.y - w * .5}, w * .22, w * .22);
    fillShaded(doll.pen, vermilion, .6);
  });
}

void addCrest(Doll& doll, Vec head, double r, const Creature& creature) {
  for (double side : {-1., 1.}) {
    // Positions grow with the head's radius and are mirrored by `side`, but the thicknesses below
    // do not depend on `r`.
    auto on = [&](double x, double y, double z) { return head + Vec{side * x * r, y * r, z * r}; };
    switch (creature.crest) {
      case Crest::Tusks: doll.addBentLimb({{on(.45, -.55, 1.1), 2.6}, {on(.75, -.4, 1.3), 2}, {on(.8, 0, 1.3), .6}}, ivory, 6); break;
      case Crest::Horns: doll.addBentLimb({{on(.45, .75, 0), 3}, {on(1, 1.3, -.3), 2.6}, {on(.95, 2.1, -.2), .7}}, gold, 4); break;
      case Crest::BullHorns:
        doll.addBentLimb({{on(.6, .75, .1), 4.2}, {on(1.3, 1, .1), 3.4}, {on(1.45, 1.75, .25), .8}}, lighten(gold, .35), 4);
        break;
      case Crest::Antlers:
        // Both prongs start on the main beam: (.95, 1.6) is one of its joints, and (1.22, 2.4)
        // lies just below the next one.
        doll.addLimb(on(.95, 1.6, -.1), on(.7, 2.2, .4), 1.7, .7, ivory, 4);
        doll.addBentLimb({{on(.4, .75, 0), 2.4}, {on(.95, 1.6, -.1), 2}, {on(1.25, 2.5, -.2), 1.7}, {on(.95, 3.2, 0), .7}}, ivory, 4);
        doll.addLimb(on(1.22, 2.4, -.2), on(1.75, 2.9, 0), 1.6, .7, ivory, 4);
        break;
      case Crest::Plumes:
        for (double lean : {.25, .7})
          doll.addBentLimb({{on(.1, .8, 0), .9}, {on(lean, 1.5, -.7), 1}, {on(lean * 1.5, 1.7, -1.5), 2.6}}, creature.second, 2);
        break;
      default: break;
    }
  }
  // Leaves and crown sit in the middle, so they are added once, outside the loop over the two
  // sides.
  if (creature.crest == Crest::Leaves) addLeaves(doll, head, r);
  if (creature.isKing) addKingsCrown(doll, head, r);
}

// The returned ball is the centre and radius of the head, which drawCreature ignores and
// drawCreaturesHead needs.
static Doll::Ball addCreature(Doll& doll, const Creature& creature, Moment moment) {
  switch (creature.plan) {
    case Plan::Beast: return addBeast(doll, creature, moment);
    case Plan::Snake: return addSnake(doll, creature, moment);
    case Plan::Flyer: return addFlyer(doll, creature, moment);
    case Plan::Butterfly: return addButterfly(doll, creature, moment);
    case Plan::Giant: return addGiant(doll, creature, moment);
    case Plan::Tree: return addTree(doll, creature, moment);
    default: return addSpirit(doll, creature, moment);
  }
}

void drawCreature(cairo_t* pen, Point foot, double turn, const Creature& creature, Moment moment, double size) {
  size *= creature.size;
  // People are drawn without a doll of this function, and return before cairo_save, which would
  // otherwise lack its cairo_restore.
  if (creature.plan == Plan::Person)
    return drawPerson(pen, foot, turn, {.look = creature.look, .action = moment.action, .t = moment.t}, size);
  cairo_save(pen);
  // Sleep replaces only standing, so a sleeping creature still shows a hit. `moment` is a copy, so
  // the caller's value stays as it is.
  if (creature.isAsleep && moment.action == Action::Stand) {
    moment.action = Action::Fall;
    turn = 0;  // otherwise, the sleeping face could not be seen from behind
  }
  bool hasFallen = moment.action == Action::Fall, beast = creature.plan == Plan::Beast;
  if (hasFallen &&
      (creature.plan == Plan::Spirit || creature.plan == Plan::Giant || creature.plan == Plan::Tree)) {  // upright bodies lie on their side
    // Cairo applies the last transformation first: the foot goes to the origin, the body tips 77
    // degrees to the left around it, and then returns 26 further to the right, because the head
    // now lies on the left.
    cairo_translate(pen, foot.x + 26 * size, foot.y);
    cairo_rotate(pen, -1.35);
    cairo_translate(pen, -foot.x, -foot.y);
  }
  if (hasFallen && creature.plan == Plan::Flyer) {  // the wings are spread on the ground
    cairo_translate(pen, foot.x + 20 * size, foot.y);
    // As it precedes the rotation here, the scaling acts after it, and so flattens the lying body
    // towards the ground instead of along its own length.
    cairo_scale(pen, 1, .6);
    cairo_rotate(pen, -1.2);
    cairo_translate(pen, -foot.x, -foot.y);
  }
  // The sign of the cosine is kept, so a body that was seen from the front falls with its front
  // still visible.
  if (hasFallen && (beast || creature.plan == Plan::Snake))
    turn = std::cos(turn) > 0 ? 1.1 : pi - 1.1;  // long bodies are seen from the side
  // The doll takes the foot in its constructor, so this must come before it. Bulkier bodies are
  // raised more: a bulk of 1.5 and a size of 1.1 give 42.9.
  if (hasFallen && beast) foot.y -= 26 * creature.bulk * size;
  if (moment.action == Action::Hit) cairo_translate(pen, -5, 0);
  {
    // The block ends the doll's life before cairo_restore, because its destructor paints the parts
    // and needs the transformations set above.
    Doll doll(pen, foot, turn, size);
    if (hasFallen && beast) doll.lieDown(-1.95);
    addCreature(doll, creature, moment);
  }
  cairo_restore(pen);
}

void drawCreaturesHead(cairo_t* pen, Point middle, double r, double turn, const Creature& creature) {
  cairo_save(pen);
  {
    Doll doll(pen, {0, 0}, turn);
    auto [head, size] = addCreature(doll, creature, {});
    Point at = doll.toScreen(head);
    // The parts are only collected so far, so transformations set now still apply to them. They
    // move `at` to `middle` and turn the radius `size` into `r`: a butterfly's 26 with an `r` of
    // 13 gives a scale of .5. The body is painted too, since nothing here clips it.
    cairo_translate(pen, middle.x, middle.y);
    cairo_scale(pen, r / size, r / size);
    cairo_translate(pen, -at.x, -at.y);
  }  // ~Doll() draws the parts
  cairo_restore(pen);
}

}  // namespace art
