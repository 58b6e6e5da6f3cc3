#pragma once
// A round head, on which the faces of people and animals are drawn.
#include "pictures/world/look.h"

namespace art {

struct Head {
  cairo_t* pen;
  Point at;
  double r, turn;
};

// Returns a point on the head. `side` is the angle from the viewer's direction, `high` runs from -1 at the chin to 1 at the top.
Point onHead(const Head& head, double side, double high, double out = 1);
// Draws the eye at this angle from the nose, unless it is on the far side of the head. The colour of the eye depends on the clothes, the
// colour of the brow on the hair.
void drawEye(const Head& head, double side, const Look& look, bool eyesClosed);

}  // namespace art
