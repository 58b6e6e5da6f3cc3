#pragma once
// Packs many small pictures into a few large ones and leaves out their empty borders.
#include <string>
#include <vector>

#include "builder/files.h"
#include "pictures/strokes.h"

struct SheetPart {
  std::string name;
  art::Picture picture;
};

// Writes a sheet with as many parts as fit: the file `description`, and the picture beside it. Removes these parts from the list.
void writeSheet(std::vector<SheetPart>& parts, const fs::path& description);
