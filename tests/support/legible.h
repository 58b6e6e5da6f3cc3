#pragma once
// Can a player read what stands on a screen? Names each text that is cut off, wider than its button, or written over another.
#include <string>

#include "engine/scene/node.h"

std::string illegible(const Node& screen);  // "" = all is well
