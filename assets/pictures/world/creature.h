#pragma once
// Monsters, pets and mounts. The words of the name set the appearance: 狼 is a wolf and 石 a giant of stone, 赤 makes a creature red, and
// 王 gives it a crown and one and a half times the size. A name without a known word is a small spirit whose colour depends on the name.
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
  double bulk = 1, legs = 1, snout = 1;  // thickness of the body, length of the legs and of the face
  Muzzle muzzle = Muzzle::Dog;
  Ears ears = Ears::Pointed;
  Tail tail = Tail::Thin;
  Mane mane = Mane::None;
  Marks marks = Marks::None;
  int tails = 1;
  bool isKing = false, isBurning = false, isAsleep = false;
  Mood mood = Mood::Friendly;
  double size = 1;
  Look look = {};  // only for Plan::Person
};

struct Moment {
  Action action = Action::Stand;
  double t = 0;

  double attackSwing() const { return action == Action::Attack ? std::sin(pi * t) : 0; }  // from 0 to 1 and back during an attack
};

Creature creatureNamed(std::string_view name);
void drawCreature(cairo_t* pen, Point foot, double turn, const Creature& creature, Moment moment, double size = 1);
// Draws the creature so that its head has the radius `r` around `middle`.
void drawCreaturesHead(cairo_t* pen, Point middle, double r, double turn, const Creature& creature);

// One function for each body plan. They return the position and the size of the head.
Doll::Ball addBeast(Doll& doll, const Creature& creature, Moment moment);
Doll::Ball addSpirit(Doll& doll, const Creature& creature, Moment moment);
Doll::Ball addSnake(Doll& doll, const Creature& creature, Moment moment);
Doll::Ball addFlyer(Doll& doll, const Creature& creature, Moment moment);
Doll::Ball addButterfly(Doll& doll, const Creature& creature, Moment moment);
Doll::Ball addGiant(Doll& doll, const Creature& creature, Moment moment);
Doll::Ball addTree(Doll& doll, const Creature& creature, Moment moment);

// Parts of the head that several body plans share.
void addEyes(Doll& doll, Vec head, double r, Colour iris, Mood mood, bool eyesClosed);
void addCrest(Doll& doll, Vec head, double r, const Creature& creature);

}  // namespace art
