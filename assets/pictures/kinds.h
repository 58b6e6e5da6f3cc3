#pragma once
// Draws a picture by its name. The same name always gives the same picture.
#include <string_view>

#include "pictures/strokes.h"

namespace art {

struct Size {
  int w = 0, h = 0;
};
// Landscapes and some other pictures are drawn in the size `wanted`, or by default in their usual size. All others have a fixed size.
Picture drawPicture(std::string_view name, Size wanted = {});

}  // namespace art
