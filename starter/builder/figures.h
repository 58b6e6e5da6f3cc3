#pragma once
#include "builder/files.h"

// Draws whom and what the tables name: heroes' clothes and weapons, monsters, people, what can be gathered, items and skills.
void makeFigures(const fs::path& tables, const fs::path& drawingSources, const fs::path& res, const fs::path& ui);
