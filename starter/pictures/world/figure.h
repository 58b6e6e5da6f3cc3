#pragma once
// People. Each layer draws itself alone, in the same pose on the same canvas, so that the game can lay them over each other. The foot is
// the anchor; a figure is about 120 high at size 1.
#include "pictures/world/look.h"

namespace art {

void drawBody(cairo_t* pen, Point foot, double turn, const Pose& pose, const Look& look, double size = 1);
void drawWeapon(cairo_t* pen, Point foot, double turn, const Pose& pose, Arm arm, Colour glowing, double size = 1);
void drawWings(cairo_t* pen, Point foot, double turn, const Pose& pose, Colour colour, double size = 1);

void castShadow(cairo_t* pen, Point foot, double size = 1);

// All layers at once. Seen from behind, the weapon lies below the body and the wings above it.
struct Person {
  Look look;
  Action action = Action::Stand;
  double t = 0;
  bool winged = false;
};
void drawPerson(cairo_t* pen, Point foot, double turn, const Person& person, double size = 1);

void addHead(Doll& doll, const Bones& bones, const Pose& pose, const Look& look);
void addCostume(Doll& doll, const Bones& bones, const Pose& pose, const Look& look);
void layDown(cairo_t* pen, Point foot, double size, const Pose& pose);  // a fallen figure lies on its back

}  // namespace art
