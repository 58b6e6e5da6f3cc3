#pragma once
// Draws people in layers: body, weapon and wings. All layers have the same pose and canvas, so that the game can put them on top of each
// other. `foot` is the point between the feet. At size 1, a figure is about 120 pixels high.
#include "pictures/world/look.h"

namespace art {

void drawBody(cairo_t* pen, Point foot, double turn, const Pose& pose, const Look& look, double size = 1);
void drawWeapon(cairo_t* pen, Point foot, double turn, const Pose& pose, Arm arm, Colour glowing, double size = 1);
void drawWings(cairo_t* pen, Point foot, double turn, const Pose& pose, Colour colour, double size = 1);

void castShadow(cairo_t* pen, Point foot, double size = 1);

struct Person {
  Look look;
  Action action = Action::Stand;
  double t = 0;
  bool hasWings = false;
};
// Draws all layers: first the wings, then the body, then the weapon. If the person is seen from behind, the order is reversed.
void drawPerson(cairo_t* pen, Point foot, double turn, const Person& person, double size = 1);

void addHead(Doll& doll, const Bones& bones, const Pose& pose, const Look& look);
void addCostume(Doll& doll, const Bones& bones, const Pose& pose, const Look& look);
// If the pose is lying, turns the pen so that the figure lies on its back.
void layDown(cairo_t* pen, Point foot, double size, const Pose& pose);

}  // namespace art
