#pragma once
#include "builder/files.h"

// Draws the six heroes for the screens on which players choose one: larger than on a map, and with more frames.
void makeRoleFigures(const fs::path& drawingSources, const fs::path& target);
