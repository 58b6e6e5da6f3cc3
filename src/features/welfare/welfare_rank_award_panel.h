// The prizes for the first three ranks on a new server's leaderboards, and the players who hold them now. Each board has a page.
#pragma once
#include <array>

#include "ui/kit/view.h"

struct WelfareRankAwardTemplateInfo;

class WelfareRankAwardPanel : public View {
 public:
  WelfareRankAwardPanel();

 private:
  void addPageDots();
  void setPage(int page);  // counted from 1
  void showPrizes();
  void showHolders();

  int shownPage_ = 0;
  const WelfareRankAwardTemplateInfo* board_ = nullptr;
  std::array<View*, 3> prizeViews_{};
  std::vector<class ImageView*> dots_;
};
