#pragma once
// Compares another player's combat power with the player's own, source by source. Each source has a button that leads to its page.

#include "ui/kit/windows/pop_up.h"

class FigurePlayerInfo;
class PlayerInspection;

class FightComparePanel : public PopUp {
 public:
  explicit FightComparePanel(const PlayerInspection& inspected);

 private:
  void showSide(const std::string& side, const FigurePlayerInfo& player, bool isAhead, int direction);
  void setCompare(const std::string& row, int64_t inspectedPower, int64_t selfPower);
};
