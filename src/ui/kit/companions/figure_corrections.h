#pragma once
// Companions stand at different positions within their pictures. fixCharacter() corrects this: it returns the picture's offset from the
// middle of the background.
#include "engine/base/geometry.h"
#include "protocol/companion_kind.h"

enum class FigureScreen { ownPage, comparison };

Point fixCharacter(FigureScreen screen, CompanionKind::Kind kind, int stage);
