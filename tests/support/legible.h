#pragma once
// Can a player read what stands on a screen? Names each text that is cut off, wider than its button, written over another, or shows
// its markup.
#include <string>

#include "engine/scene/node.h"

std::string illegible(const Node& screen);  // "" = all is well
