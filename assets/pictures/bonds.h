#pragma once
// Pictures for weddings, oaths and presents.
#include "pictures/pieces.h"

namespace art {
Picture keepsake(std::string_view emblemWord, Colour colour, int size);
Picture blossomPetal(int number);  // 1 and 2: roses; 3 and 4: peach blossoms; 5 and 6: gold
Picture fireworkRay();             // white, because the client tints it
Picture placeMedal(int place);     // 1 to 3
Picture nightOfFireworks(int w, int h);
Picture peachGarden(const Name& name, int w, int h);
}  // namespace art
