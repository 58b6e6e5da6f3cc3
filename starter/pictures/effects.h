#pragma once
// Films of light: blows, spells, rewards. Each is a function of time, drawn around the middle of its pictures.
#include <vector>

#include "pictures/strokes.h"

namespace art {

struct Film {
  int number;  // of its sheet
  int pictures;
  int w, h;
  void (*draw)(cairo_t* pen, double t);  // t: from 0 at the first picture to 1, which begins it anew
};
const std::vector<Film>& films();
Picture busyWheel();  // one picture of the film for waiting

}  // namespace art
