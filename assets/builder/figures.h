#pragma once
#include "builder/files.h"

// Draws what the rows of the data tables describe: clothes and weapons of heroes, companions, monsters, NPCs, things to gather, items,
// skills, buffs, titles and magic treasures.
void makeFigures(const fs::path& tables, const fs::path& drawingSources, const fs::path& res, const fs::path& ui);
