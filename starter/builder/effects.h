#pragma once
#include "builder/files.h"

void makeEffects(const fs::path& drawingSources, const fs::path& target);  // writes a sheet for each effect
