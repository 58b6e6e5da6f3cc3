#pragma once
// Draws all companions but pets and mounts. The words of the name determine shape and colour. `t` runs from 0 to 1, where the motion
// repeats.
#include <string_view>

#include "pictures/world/pose.h"

namespace art {

// Layers of a hero on the map.
void drawNamedWings(cairo_t* pen, Point foot, double turn, const Pose& pose, std::string_view name, double size = 1);
void drawGodWeapon(cairo_t* pen, Point foot, double turn, const Pose& pose, Arm arm, std::string_view name, double size = 1);

// Animated pictures, drawn around their middle.
void showWings(cairo_t* pen, std::string_view name, double t);
void showGodWeapon(cairo_t* pen, Arm arm, std::string_view name, double t);
void showSprite(cairo_t* pen, std::string_view name, double t);
void showArray(cairo_t* pen, std::string_view name, double t);
void showDragonSoul(cairo_t* pen, std::string_view name, double t, bool aroundHero);

}  // namespace art
