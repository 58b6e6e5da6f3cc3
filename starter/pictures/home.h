#pragma once
// The home: its garden, the buildings that stand in it, lands and crops.
#include "pictures/name.h"
#include "pictures/strokes.h"

namespace art {

Picture homeGarden(int w, int h, bool withPaths);
Picture homeBuilding(const Name& name);
Picture towerStorey(int w, int h);
Picture farmLand(int number);                                    // 1 to 3 lie fallow, the others are tilled
void crop(cairo_t* pen, double t, const char* fruit = nullptr);  // a film; with its fruit it is ripe

}  // namespace art
