#pragma once
#include "builder/files.h"

// Draws each map in `sources` as tiles, and writes a file that says where figures can walk. `tables` is the folder with map.txt.
void makeMaps(const fs::path& sources, const fs::path& tables, const fs::path& drawingSources, const fs::path& target);
