#pragma once
// Packs many small pictures into few large ones, without their empty borders.
#include <string>
#include <vector>

#include "builder/files.h"
#include "pictures/strokes.h"

struct Part {
  std::string name;
  art::Picture picture;
};

// Writes as many parts as fit into one sheet, the picture beside its description, and takes them out of the list.
void writeSheet(std::vector<Part>& parts, const fs::path& description);
