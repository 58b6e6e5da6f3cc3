#pragma once
// Companions stand at different positions within their pictures. fixCharacter() returns the offset from the middle of the background that
// corrects this.
#include "engine/base/geometry.h"

enum class FigureScreen { ownPage, comparison };

Point fixCharacter(FigureScreen screen, int kind, int stage);
