#pragma once
#include "builder/names.h"

// Draws the wanted pictures into `res` and `ui`: those of the user interface into sheets, the others as single files. Returns the file
// names of the sheets' descriptions. Draws everything if the drawing code in `drawingSources` has changed. Otherwise draws only missing
// files, and the sheets only if the list of their pictures has changed.
std::vector<std::string> makePictures(const WantedPictures& wanted, const fs::path& drawingSources, const fs::path& res,
                                      const fs::path& ui);
