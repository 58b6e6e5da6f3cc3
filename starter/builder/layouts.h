#pragma once
#include "builder/names.h"

// Converts the layouts in `sources` to the engine's format, with a file for each screen. Adds the pictures that they name to `wanted`, and
// returns the names of the files.
std::vector<std::string> makeLayouts(const fs::path& sources, const fs::path& ui, Wanted& wanted);
