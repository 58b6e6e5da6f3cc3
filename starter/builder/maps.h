#pragma once
#include "builder/files.h"

// Draws each map of `sources` in tiles and writes where one can walk on it. `tables` names the maps.
void makeMaps(const fs::path& sources, const fs::path& tables, const fs::path& drawingSources, const fs::path& target);
