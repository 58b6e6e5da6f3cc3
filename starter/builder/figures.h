#pragma once
#include "builder/files.h"

// Draws everything that the tables name: clothes and weapons of heroes, monsters, NPCs, things to gather, items and skills.
void makeFigures(const fs::path& tables, const fs::path& drawingSources, const fs::path& res, const fs::path& ui);
