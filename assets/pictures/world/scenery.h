#pragma once
// Draws the things on a map, such as trees and houses, with a shadow to the lower right. The name of a thing decides how it looks.
#include <string_view>

#include "pictures/world/land.h"

namespace art {

struct Site {
  cairo_t* pen;
  Point foot;   // the middle of the thing's lower edge
  double w, h;  // size of the cells that the thing fills, in pixels
  uint32_t seed;
  std::string_view name, sign;  // sign: the words on a house or an arch
};

void drawThing(const Site& site);
std::vector<Point> postsOf(const Site& site);  // the points where an arch stands on the ground

// plants.cpp
void drawTree(const Site& site, Colour colour, bool hangs, bool sheds);
void drawPine(const Site& site);
void drawBamboo(const Site& site);
void drawBush(const Site& site);
void drawFlowers(const Site& site);
void drawFlower(cairo_t* pen, Point foot, uint32_t colour);
void drawTuft(cairo_t* pen, Point foot, Colour colour);
void drawHerb(const Site& site);
void drawLotus(const Site& site);
void drawGlowingBlossom(const Site& site, Colour petals, Colour light);
void drawDeadTree(const Site& site);

// buildings.cpp
void drawHouse(const Site& site);
void drawArch(const Site& site);
void drawBridge(const Site& site);
void drawBoat(const Site& site);

// small_things.cpp
void drawStall(const Site& site);
void drawLanternPost(const Site& site);
void drawLantern(cairo_t* pen, Point middle, double r);
void drawJars(const Site& site);
void drawOilJar(const Site& site);
void drawSealedStone(const Site& site, Colour light);
void drawChest(const Site& site);
void drawFallenHive(const Site& site);
void drawFence(const Site& site);
void drawRock(const Site& site, Colour colour);
void drawBones(const Site& site);
void drawBuriedSword(const Site& site);

void drawShadow(const Site& site, double rx, double ry);
void drawSign(cairo_t* pen, Point middle, std::string_view text, double size,
              Colour colour);  // words that are carved or painted on something

}  // namespace art
