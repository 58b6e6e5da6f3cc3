#pragma once
// Pictures for the home: its garden, buildings, fields and crops.
#include "pictures/name.h"
#include "pictures/strokes.h"

namespace art {

Picture homeGarden(int w, int h, bool withPaths);
Picture homeBuilding(const Name& name);
Picture towerStorey(int w, int h);
Picture farmLand(int number);                                        // 1 to 3 are wild land, the others are tilled fields
void drawCrop(cairo_t* pen, double t, const char* fruit = nullptr);  // a frame of an animated plant, which is ripe if it has a fruit

}  // namespace art
