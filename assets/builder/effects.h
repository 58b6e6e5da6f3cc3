#pragma once
#include "builder/files.h"

// Writes a sprite sheet for each visual effect of the game.
void makeEffects(const fs::path& drawingSources, const fs::path& target);
