#pragma once
// The pictures of a companion's stages do not all stand on one spot: how far each is moved from the middle of its scenery.
#include "engine/base/geometry.h"

enum class FigureScreen { ownPage, comparison };

Point fixCharacter(FigureScreen screen, int kind, int stage);
