#pragma once
#include "builder/files.h"

// Copies the recordings in `sources`, and renders each score to a file such as 1001.mp3. This file is in WAV format, which the client
// recognises by the content.
void makeSounds(const fs::path& sources, const fs::path& builderSources, const fs::path& target);
