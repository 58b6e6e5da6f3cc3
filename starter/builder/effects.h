#pragma once
#include "builder/files.h"

// Writes a sprite sheet for each visual effect of the game. Does nothing if the drawing code in `drawingSources` has not changed.
void makeEffects(const fs::path& drawingSources, const fs::path& target);
