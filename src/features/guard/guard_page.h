#pragma once
// The page of the guard dungeon, in which a team protects a fairy from monsters: its rules and rewards, and the two ways to find a team.
#include "ui/kit/view.h"

class GuardLobby;

class SceneTryCopySHPanel : public View {
 public:
  explicit SceneTryCopySHPanel(GuardLobby* lobby);
  void dispose() override;

 private:
  void updateCount();
  void matchForTutorial();

  WeakRef<GuardLobby> lobby_;
};

int guardEntriesLeft();
bool isGuardOpen(int secondsAhead = 0);
