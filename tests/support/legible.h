#pragma once
// Finds texts that a player cannot read: they are cut off, wider than their button, overlap another text, or show their markup.
#include <string>

#include "engine/scene/label.h"

std::string findIllegibleTexts(const Node& screen);  // one line for each such text; "" = none
Rect letterArea(const Label& label);                 // in the window, without the empty space above and below the letters
