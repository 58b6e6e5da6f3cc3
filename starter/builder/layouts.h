#pragma once
#include "builder/names.h"

// Turns the described screens of `sources` into the engine's plain form, one file each, and adds the pictures that they name. Returns
// the names of the files.
std::vector<std::string> makeLayouts(const fs::path& sources, const fs::path& ui, Wanted& wanted);
