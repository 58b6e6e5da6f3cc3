#pragma once
// PNG without the long search for the last byte that makes cairo's own writer slow.
#include <string>

#include "pictures/strokes.h"

std::string png(const art::Picture& picture);
