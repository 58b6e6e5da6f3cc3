#pragma once
#include "builder/files.h"

// Copies the recordings in `sources`, and plays each score (a text file with notes) into a sound file such as 1001.mp3. Despite its name,
// the sound file is in WAV format, which the client recognises by the content.
void makeSounds(const fs::path& sources, const fs::path& builderSources, const fs::path& target);
