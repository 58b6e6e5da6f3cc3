#pragma once
// Pictures for the forge and the treasure boxes.
#include "pictures/pieces.h"

namespace art {
void drawTreasureBox(cairo_t* pen, int quality);  // around the origin
Picture treasureBox(int quality);
Picture circleOfLight(Colour glow, int w, int h);  // on dark ground
}  // namespace art
