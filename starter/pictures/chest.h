#pragma once
// A treasure box in the colour of its quality.
#include "pictures/pieces.h"

namespace art {
void chest(cairo_t* pen, int quality);  // around the origin
Picture chest(int quality);
}  // namespace art
