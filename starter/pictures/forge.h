#pragma once
// Pictures for the forge and the treasure boxes.
#include "pictures/pieces.h"

namespace art {
void chest(cairo_t* pen, int quality);  // draws a treasure box around the origin
Picture chest(int quality);
Picture hearth(Colour glow, int w, int h);  // dark ground with a circle of light in its middle
}  // namespace art
