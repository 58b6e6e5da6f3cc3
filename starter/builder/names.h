#pragma once
// Which pictures are wanted: those that the layouts and the code name, and those of starter/pictures/names.txt, whose names code composes.
#include <map>
#include <string>

#include "builder/files.h"
#include "pictures/kinds.h"

using Wanted = std::map<std::string, art::Size>;  // a size only where one was given

// "a{1..3}b" is a1b, a2b, a3b; "{x,y}" is x, y. Several braces give all combinations.
std::vector<std::string> unfold(const std::string& text);

void wantFromCode(const fs::path& sources, Wanted& wanted);  // each "folder/name.png" or ".jpg" between quotes
void wantFromList(const fs::path& list, Wanted& wanted);     // lines: name [WIDTHxHEIGHT]
