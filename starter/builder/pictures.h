#pragma once
#include "builder/names.h"

// Draws what is wanted into `res`: small pictures of the user interface into sheets, the others as files of their own. Returns the
// names of the sheets' descriptions. Only what is missing is drawn, unless the drawing program changed.
std::vector<std::string> makePictures(const Wanted& wanted, const fs::path& drawingSources, const fs::path& res, const fs::path& ui);
