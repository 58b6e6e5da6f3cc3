#pragma once
// What the thirteen leaderboards differ in.

#include <optional>
#include <span>
#include <string>
#include <vector>

#include "protocol/rank.h"
#include "ui/panel_tab.h"

struct RankBoard {
  int kind;
  const char* words;  // its title and headers are this key with ".text1", ".text2" ...
  int inspectPage;    // that a tap on one of its rows opens
  int companion;      // that it ranks, if any

  // The way from the own entry to what is ranked: open from a level on, or once the companion is there.
  int tab, level = 0;
  const char* noCompanion = nullptr;

  bool ofGuilds() const { return kind == RankKind::club; }
  bool hasAwards() const { return kind == RankKind::level || kind == RankKind::fight || ofGuilds(); }  // on a new server

  std::vector<std::string> columns(const RankItemInfo& entry) const;  // after the name
  RankItemInfo ownEntry() const;                                      // from the models; its place is the board's to tell
  std::vector<std::string> ownColumns() const;                        // none while the player has nothing to rank
  void openFeature() const;
};

std::span<const RankBoard> rankBoards();  // in the order of the tabs
