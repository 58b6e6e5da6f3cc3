#pragma once
// How the screens of the guild war write a guild and a rank.
#include "core/texts.h"
#include "ui/kit/view.h"

inline std::string withServer(int serverId, const std::string& guild) { return texts("ArenaItemView.text3", serverId) + guild; }

// In a row's "rankLabel", or for the first three as a medal in its "rankIcon".
inline void showWarRank(View& row, int rank) {
  bool medal = rank >= 1 && rank <= 3;
  row.show("rankIcon", medal);
  row.show("rankLabel", !medal);
  row.set("rankLabel", rank);
  if (medal) row.frame("rankIcon", format("icon/ui_copyNo%s.png", rank));
}
