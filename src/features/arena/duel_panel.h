#pragma once
// The lobby of the ranked duel. A finger turns its three pages: the ranking, the rewards, the own grade.

#include "features/arena/common.h"
#include "ui/kit/windows/base_panel.h"

class ZhanXianPanel : public BasePanel {
 public:
  explicit ZhanXianPanel(std::function<void()> search);

 private:
  void addPages();
  void markPage(int page);
  void updateInfo();
  void fight();

  std::function<void()> search_;
  CountDownLabel wait_;
  Glow claimGlow_;
};
