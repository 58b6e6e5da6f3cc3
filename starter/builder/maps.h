#pragma once
#include "builder/files.h"

// Draws each map that `tables`/map.txt lists from the map's plan in `sources`. Writes the picture in tiles, and a file that says where
// figures can walk.
void makeMaps(const fs::path& sources, const fs::path& tables, const fs::path& drawingSources, const fs::path& target);
