#pragma once
#include "builder/files.h"

// Renders each score in `sources` to a file of the same name, such as 1001.mp3. Its format is WAV, which the client recognises by the
// content.
void makeSounds(const fs::path& sources, const fs::path& builderSources, const fs::path& target);
