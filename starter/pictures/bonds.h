#pragma once
// What weddings, oaths and presents show.
#include "pictures/pieces.h"

namespace art {
Picture keepsake(std::string_view emblemWord, Colour colour, int size);
Picture blossomPetal(int number);  // 1 and 2 of roses, 3 and 4 of peach trees, 5 and 6 of gold
Picture fireworkRay();             // white, made to be tinted
Picture placeMedal(int place);     // 1 to 3
Picture nightOfFireworks(int w, int h);
Picture peachGarden(const Name& name, int w, int h);
}  // namespace art
