#pragma once
#include "builder/files.h"

// Draws the six heroes for the screens where one chooses them: larger than on a map, and with more frames.
void makeRoleFigures(const fs::path& drawingSources, const fs::path& target);
