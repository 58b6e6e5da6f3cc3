#pragma once
// A round head as it is seen: faces of people and animals are drawn on it.
#include "pictures/world/look.h"

namespace art {

struct Head {
  cairo_t* pen;
  Point at;
  double r, turn;
};

// A point on the head: `side` is the angle as seen, 0 towards the viewer; `high` from -1, the chin, to 1.
Point onHead(const Head& head, double side, double high, double out = 1);
// The eye at this angle from the nose; nothing when it looks away. Its colour follows from the cloth, the brow from the hair.
void drawEye(const Head& head, double side, const Look& look, bool shut);

}  // namespace art
