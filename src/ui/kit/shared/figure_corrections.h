#pragma once
// Companions stand at different positions within their pictures. This corrects it with an offset from the middle of the background.
#include "engine/base/geometry.h"

enum class FigureScreen { ownPage, comparison };

Point fixCharacter(FigureScreen screen, int kind, int stage);
