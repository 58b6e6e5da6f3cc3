#pragma once
#include "builder/files.h"

// Plays each score of `sources` into a file of its name, such as 1001.mp3. (A wave file in truth: players look at the content.)
void makeSounds(const fs::path& sources, const fs::path& builderSources, const fs::path& target);
