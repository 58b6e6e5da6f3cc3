#pragma once
#include "builder/files.h"

// Joins starter/texts/*.txt, a file for each feature, into the language pack. Of a key that stands twice the first text holds; a line says
// so, and a test fails.
void makeTexts(const fs::path& sources, const fs::path& pack);
// Lines "number = text" into the description file that the client reads.
void makeDescriptions(const fs::path& source, const fs::path& target);
void makeRandomNames(const fs::path& source, const fs::path& target);
