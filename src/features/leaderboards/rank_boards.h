#pragma once
// Everything in which the thirteen leaderboards differ.

#include <optional>
#include <span>
#include <string>
#include <vector>

#include "protocol/rank.h"
#include "ui/panel_tab.h"

struct RankBoard {
  int kind;
  const char* words;  // text key without its end: the title and the headers add ".text1", ".text2" ...
  int inspectPage;    // page that a tap on a row opens
  int companion;      // kind of the companion that it ranks; 0 if it ranks something else

  // The tab that the button on the player's own entry opens. The button works from `level` on, or once the player has the companion.
  int tab, level = 0;
  const char* noCompanion = nullptr;

  bool ofGuilds() const { return kind == RankKind::club; }
  bool hasAwards() const { return kind == RankKind::level || kind == RankKind::fight || ofGuilds(); }  // given only while a server is new

  std::vector<std::string> columns(const RankItemInfo& entry) const;  // the columns after the name
  RankItemInfo ownEntry() const;                                      // made from the models; without the rank, which only the server knows
  std::vector<std::string> ownColumns() const;                        // empty while the player has nothing to rank
  void openFeature() const;
};

std::span<const RankBoard> rankBoards();  // in the order of the tabs
