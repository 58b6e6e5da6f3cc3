#pragma once
// Can a player read what stands on a screen? Names each text that is cut off, wider than its button, written over another, or shows
// its markup.
#include <string>

#include "engine/scene/label.h"

std::string illegible(const Node& screen);  // "" = all is well
Rect lettersOf(const Label& label);         // in the window, without the air above and below them
