#pragma once
// Writes PNG files. They are slightly larger than cairo's own, but written much faster.
#include <string>

#include "pictures/strokes.h"

std::string encodePng(const art::Picture& picture);
