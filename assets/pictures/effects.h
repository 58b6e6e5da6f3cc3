#pragma once
// Animated effects for attacks, spells and rewards. Each is a function of time that draws around the middle of the picture.
#include <vector>

#include "pictures/strokes.h"

namespace art {

struct Film {
  int number;    // number of the sprite sheet, as in the table effect.txt
  int pictures;  // number of frames
  int w, h;
  void (*draw)(cairo_t* pen, double t);  // t runs from 0 at the beginning of the effect to 1 at its end
};
const std::vector<Film>& films();
Picture busyWheel();  // a single frame of the effect that is shown while the player waits

}  // namespace art
