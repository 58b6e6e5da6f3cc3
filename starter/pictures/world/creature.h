#pragma once
// Monsters, pets and mounts. The words of a name decide: 狼 is a wolf, 石 a giant of stone; 赤 makes it red, 王 puts a crown on it and
// makes it half as big again. A name without a known word is a small spirit whose colour belongs to the name.
#include <string_view>

#include "pictures/world/look.h"

namespace art {

enum class Plan { Spirit, Beast, Snake, Flyer, Butterfly, Giant, Person };
enum class Crest { None, Tusks, Horns, Antlers, Cap, Leaves, Flame };

struct Creature {
  Plan plan = Plan::Spirit;
  Colour coat = leaf, second = ivory;
  Crest crest = Crest::None;
  double bulk = 1, legs = 1, snout = 1;  // how thick, how long-legged, how long in the face
  bool striped = false, bushy = false, maned = false, king = false;
  double size = 1;
  Look look = {};  // of a Person
};

struct Moment {
  Action action = Action::Stand;
  double t = 0;
};

Creature creature(std::string_view name);
void drawCreature(cairo_t* pen, Point foot, double turn, const Creature& creature, Moment moment, double size = 1);

// The body plans, each in a file of its own.
void addBeast(Doll& doll, const Creature& creature, Moment moment);
void addSpirit(Doll& doll, const Creature& creature, Moment moment);
void addSnake(Doll& doll, const Creature& creature, Moment moment);
void addFlyer(Doll& doll, const Creature& creature, Moment moment);
void addButterfly(Doll& doll, const Creature& creature, Moment moment);
void addGiant(Doll& doll, const Creature& creature, Moment moment);

// What several plans have on or in their heads.
void addEyes(Doll& doll, Vec head, double r, Colour iris, bool shut, double nearer = 1);
void addCrest(Doll& doll, Vec head, double r, const Creature& creature);

}  // namespace art
