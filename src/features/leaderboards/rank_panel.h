#pragma once
// The leaderboards, one at a time, with five entries per page. Only pages that have not arrived yet are requested.

#include <vector>

#include "core/events/leaderboards.h"
#include "ui/kit/windows/base_panel.h"

class PageDots;
class RankItemView;
class RankOwnView;
class TabButton;
struct RankBoard;

class RankPanel : public BasePanel {
 public:
  RankPanel();

 private:
  void setIndex(size_t index);
  void setPage(int page);
  void turnPage(int step);
  void rankInfoUpdate(RankKind kind);

  std::vector<TabButton*> btnList_;
  const RankBoard* board_ = nullptr;
  RankOwnView* ownView_ = nullptr;
  std::vector<RankItemView*> itemList_;
  PageDots& dots_;
  int currentPage_ = 1, totalPage_ = 0;
};
