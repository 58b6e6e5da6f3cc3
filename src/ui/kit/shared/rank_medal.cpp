/*
 * Shows a medal or a text, never both: rank 2 clears the label, rank 4 hides the medal and reads
 * "4" unless a text is given.
 */
#include "ui/kit/shared/rank_medal.h"

#include "core/texts.h"
#include "ui/kit/view.h"

std::string medalFrame(int rank) { return filled("icon/ui_copyNo%s.png", rank); }

void showRank(View& row, std::string_view medal, std::string_view label, int rank, std::string_view text) {
  constexpr int MEDALS = 3;
  bool hasMedal = rank >= 1 && rank <= MEDALS;
  row.show(medal, hasMedal);
  if (hasMedal) row.frame(medal, medalFrame(rank));
  row.set(label, hasMedal ? "" : text.empty() ? std::to_string(rank) : std::string(text));
}
