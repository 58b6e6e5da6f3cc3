#pragma once
#include "builder/names.h"

// Converts the layouts in `sources` to the engine's format, and writes one file for each screen to `ui`. Adds the pictures that the layouts
// name to `wanted`. Returns the names of the written files.
std::vector<std::string> makeLayouts(const fs::path& sources, const fs::path& ui, WantedPictures& wanted);
