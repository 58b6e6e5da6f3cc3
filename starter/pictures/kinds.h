#pragma once
// From a name to its picture. The same name always gives the same picture.
#include <string_view>

#include "pictures/strokes.h"

namespace art {

struct Size {
  int w = 0, h = 0;
};
// `wanted` is for sceneries and standing people, which have no size of their own; all other pictures come at their natural size.
Picture draw(std::string_view name, Size wanted = {});

}  // namespace art
