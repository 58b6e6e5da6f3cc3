/*
 * Finds out how far a companion's picture has to be moved on a given screen. Each table row covers
 * one pairing of screen and kind, and fixCharacter() adds the lift of that row to the entry for
 * the stage.
 */
#include "ui/kit/companions/figure_corrections.h"

#include "protocol/companion_kind.h"

namespace {

constexpr int MAX_CORRECTED_STAGE = 30, STAGES_PER_PICTURE = 3;

struct FigureCorrections {
  FigureScreen screen;
  int kind;
  float lift;  // points by which all figures are raised, so that none reaches below the background
  // Ten entries for three stages each; entries left out at the end of a row are zero.
  Point byPicture[MAX_CORRECTED_STAGE / STAGES_PER_PICTURE];
};

constexpr FigureCorrections FIGURE_CORRECTIONS[] = {
    {FigureScreen::ownPage, CompanionKind::pet, 20, {{}, {0, -30}, {}, {}, {}, {0, -20}, {0, -50}, {0, -20}, {0, -40}, {0, -40}}},
    {FigureScreen::ownPage, CompanionKind::rider, 0, {{}, {}, {-10, 0}, {-20, -10}, {0, -25}, {0, -15}, {}, {}, {0, 50}, {0, -10}}},
    {FigureScreen::ownPage, CompanionKind::sprite, 0, {{}, {0, -35}}},
    {FigureScreen::comparison, CompanionKind::pet, 45, {{0, -70}, {0, -70}, {}, {}, {}, {0, -80}, {0, -50}, {0, -110}, {0, -60}, {0, -60}}},
    {FigureScreen::comparison,
     CompanionKind::rider,
     30,
     {{0, -45}, {0, -45}, {-30, -30}, {-20, -40}, {0, -55}, {0, -45}, {}, {}, {0, 20}, {0, -60}}},
    {FigureScreen::comparison, CompanionKind::sprite, 0, {{}, {0, -35}}},
};

}  // namespace

Point fixCharacter(FigureScreen screen, CompanionKind::Kind kind, int stage) {
  for (auto& row : FIGURE_CORRECTIONS) {
    if (row.screen != screen || row.kind != kind) continue;
    // Keeps the index inside the array. Other stages, such as 0 or 31, get only the lift.
    bool isCorrected = stage >= 1 && stage <= MAX_CORRECTED_STAGE;
    // A pet at stage 5 on its own page has the index (5 - 1) / 3 = 1, so {0, -30} and the lift of
    // 20 give {0, -10}.
    Point offset = isCorrected ? row.byPicture[(stage - 1) / STAGES_PER_PICTURE] : Point{};
    return {offset.x, offset.y + row.lift};
  }
  // Pairings without a table row stay in the middle.
  return {};
}
