#pragma once
// Packs many small pictures into few large ones, without their empty borders.
#include <string>
#include <vector>

#include "builder/files.h"
#include "pictures/strokes.h"

std::string sheetName(int number);                          // of the description; numbers count from 1
size_t writeSheets(const std::vector<std::string>& names, const std::vector<art::Picture>& pictures, const fs::path& folder);
// All in one sheet with this description, for pictures that come and go together.
void writeSheet(const std::vector<std::string>& names, const std::vector<art::Picture>& pictures, const fs::path& description);
