#pragma once
#include "builder/files.h"

// Draws the pictures of table rows: clothes and weapons of heroes, companions, monsters, NPCs, things to gather, items, skills, buffs and
// titles.
void makeFigures(const fs::path& tables, const fs::path& drawingSources, const fs::path& res, const fs::path& ui);
