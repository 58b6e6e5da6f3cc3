#pragma once
#include "builder/files.h"

// Writes a sheet for each effect. Does nothing if the drawing code in `drawingSources` has not changed.
void makeEffects(const fs::path& drawingSources, const fs::path& target);
