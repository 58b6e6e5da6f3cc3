#pragma once
// Another player's combat power beside the own, source by source, each with the way to where it is raised.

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
