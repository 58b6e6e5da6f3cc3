#pragma once
// Collects the names of the pictures to draw. Most are found in layouts and code. Names that the code composes at run time are listed in
// assets/pictures/names.txt.
#include <map>
#include <string>

#include "builder/files.h"
#include "pictures/kinds.h"

using WantedPictures = std::map<std::string, art::Size>;  // the size is empty if none was given

// Returns a1b, a2b and a3b for "a{1..3}b", and x and y for "{x,y}". With several braces, it returns all combinations.
std::vector<std::string> expandBraces(const std::string& text);

// Adds each string literal like "folder/name.png" or "folder/name.jpg".
void addPicturesFromCode(const fs::path& sources, WantedPictures& wanted);
void addPicturesFromList(const fs::path& list, WantedPictures& wanted);  // of lines: name [WIDTHxHEIGHT]
