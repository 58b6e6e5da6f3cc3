#pragma once
#include "builder/files.h"

// Joins assets/texts/*.txt into the language pack. If a key is defined twice, the first text is used, the build prints a warning, and a
// test fails.
void makeTexts(const fs::path& sources, const fs::path& pack);
// Converts lines of the form "number = text" to the client's file of longer texts, such as rules and descriptions of items.
void makeDescriptions(const fs::path& source, const fs::path& target);
void makeRandomNames(const fs::path& source, const fs::path& target);
