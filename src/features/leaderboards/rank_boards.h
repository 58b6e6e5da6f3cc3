#pragma once
// Everything in which the thirteen leaderboards differ.

#include <optional>
#include <span>
#include <string>
#include <vector>

#include "data/model/people/inspection.h"
#include "protocol/companion_kind.h"
#include "protocol/leaderboards.h"
#include "ui/panel_tab.h"

struct RankBoard {
  RankKind kind;
  const char* textKeyPrefix;          // the title and the headers add ".text1", ".text2" ...
  InspectPage inspectionPage;         // page that a tap on a row opens
  CompanionKind::Kind companionKind;  // `none` if it does not rank companions

  // The tab that the button on the player's own entry opens. The button works from `minLevel` on, or once the player has the companion.
  PanelTab::Id featureTab;
  int minLevel = 0;
  const char* noCompanionKey = nullptr;

  bool isOfGuilds() const { return kind == RankKind::club; }
  // The rewards are given only while a server is new.
  bool hasRewards() const { return kind == RankKind::level || kind == RankKind::fight || isOfGuilds(); }

  std::vector<std::string> columns(const RankItemInfo& entry) const;  // the columns after the name
  RankItemInfo ownEntry() const;                                      // made from the models; without the rank, which only the server knows
  std::vector<std::string> ownColumns() const;                        // empty while the player has nothing to rank
  void openFeature() const;
};

std::span<const RankBoard> rankBoards();  // in the order of the tabs
