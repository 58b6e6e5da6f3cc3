#pragma once
#include "builder/files.h"

// Draws the maps of the table map.txt from their plans in `sources`: as tiles, with a file that says where figures can walk.
void makeMaps(const fs::path& sources, const fs::path& tables, const fs::path& drawingSources, const fs::path& target);
