#pragma once
// The lobby of the ranked duel, with three pages to swipe through: the ranking, the rewards, and the player's own grade.

#include "features/arena/arena_parts.h"
#include "ui/kit/windows/base_panel.h"

class ZhanXianPanel : public BasePanel {
 public:
  explicit ZhanXianPanel(std::function<void()> search);

 private:
  void addPages();
  void markPage(int pageIndex);
  void updateInfo();
  void requestFight();

  std::function<void()> search_;
  CountDownLabel nextAttemptCountDown_;
  Glow claimGlow_;
};
