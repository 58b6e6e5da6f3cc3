/*
 * Shows either a medal or a text for a rank, and sets both children on every call so that a row
 * can be reused.
 */
#include "ui/kit/rankings/rank_medal.h"

#include "core/texts.h"
#include "ui/kit/view.h"

std::string medalFrame(int rank) { return formatText("icon/ui_copyNo%s.png", rank); }

void showRank(View& row, std::string_view medal, std::string_view label, int rank, std::string_view text) {
  constexpr int MEDAL_COUNT = 3;
  bool hasMedal = rank >= 1 && rank <= MEDAL_COUNT;
  row.show(medal, hasMedal);
  if (hasMedal) row.showFrame(medal, medalFrame(rank));
  // Emptied so that the number of an earlier rank does not stay beside the medal.
  if (hasMedal) row.set(label, "");
  else if (text.empty()) row.set(label, rank);
  else row.set(label, text);
}
