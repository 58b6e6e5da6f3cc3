#pragma once
// Compares another player's combat power with the player's own, source by source. Each source has a button that leads to its page.

#include "ui/kit/windows/pop_up.h"

class FigurePlayerInfo;
class PlayerInspection;

class FightComparePanel : public PopUp {
 public:
  explicit FightComparePanel(const PlayerInspection& other);

 private:
  void showSide(const std::string& side, const FigurePlayerInfo& player, bool ahead, int direction);
  void setCompare(const std::string& row, int64_t other, int64_t own);
};
