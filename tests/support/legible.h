#pragma once
// Finds texts that a player cannot read: they are cut off, wider than their button, overlap another text, or show their markup.
#include <string>

#include "engine/scene/label.h"

std::string illegible(const Node& screen);  // one line for each such text; "" = none
Rect lettersOf(const Label& label);         // area of the letters in the window, without the empty space above and below them
