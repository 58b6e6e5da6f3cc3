#pragma once
// Monsters, pets and mounts. The words of a name decide: 狼 is a wolf, 石 a giant of stone; 赤 makes it red, 王 puts a crown on it and
// makes it half as big again. A name without a known word is a small spirit whose colour belongs to the name.
#include <string_view>

#include "pictures/world/look.h"

namespace art {

enum class Plan { Spirit, Beast, Snake, Flyer, Butterfly, Giant, Tree, Person };
enum class Crest { None, Tusks, Horns, BullHorns, Antlers, Plumes, Cap, Shelves, Leaves, Flame };
enum class Muzzle { Dog, Cat, Pig, Ox, Horse, Dragon };
enum class Ears { Pointed, Round, Long, Drooping };
enum class Tail { Thin, Bushy, Stub, Tuft, Train };
enum class Mane { None, Neck, Ring };
enum class Marks { None, Stripes, Spots, Patches, Scales, Tips };

struct Creature {
  Plan plan = Plan::Spirit;
  Colour coat = leaf, second = ivory;
  Crest crest = Crest::None;
  double bulk = 1, legs = 1, snout = 1;  // how thick, how long-legged, how long in the face
  Muzzle muzzle = Muzzle::Dog;
  Ears ears = Ears::Pointed;
  Tail tail = Tail::Thin;
  Mane mane = Mane::None;
  Marks marks = Marks::None;
  int tails = 1;
  bool king = false, blazing = false;
  double size = 1;
  Look look = {};  // of a Person
};

struct Moment {
  Action action = Action::Stand;
  double t = 0;
};

Creature creature(std::string_view name);
void drawCreature(cairo_t* pen, Point foot, double turn, const Creature& creature, Moment moment, double size = 1);
void drawCreaturesHead(cairo_t* pen, Point middle, double r, double turn, const Creature& creature);  // and what fits around it

// The body plans, each in a file of its own. They tell where the head is.
Doll::Knot addBeast(Doll& doll, const Creature& creature, Moment moment);
Doll::Knot addSpirit(Doll& doll, const Creature& creature, Moment moment);
Doll::Knot addSnake(Doll& doll, const Creature& creature, Moment moment);
Doll::Knot addFlyer(Doll& doll, const Creature& creature, Moment moment);
Doll::Knot addButterfly(Doll& doll, const Creature& creature, Moment moment);
Doll::Knot addGiant(Doll& doll, const Creature& creature, Moment moment);
Doll::Knot addTree(Doll& doll, const Creature& creature, Moment moment);

// What several plans have on or in their heads.
void addEyes(Doll& doll, Vec head, double r, Colour iris, bool shut, double nearer = 1);
void addCrest(Doll& doll, Vec head, double r, const Creature& creature);

}  // namespace art
