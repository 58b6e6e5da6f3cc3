#pragma once
// The parts of a leaderboard: a row, and the frame around the five rows, with the title, the headers and the player's own entry.

#include "features/leaderboards/rank_boards.h"
#include "ui/kit/view.h"

class RankItemView : public View {
 public:
  explicit RankItemView(const RankBoard& board);
  void setData(const RankItemInfo* entry);  // nullptr hides the row
  void showOwnEntry();

 private:
  void fill(const RankItemInfo& entry, const std::vector<std::string>& columns);
  void inspectOrApply() const;

  const RankBoard& board_;
  int64_t shownId_ = 0;
};

class RankOwnView : public View {
 public:
  explicit RankOwnView(const RankBoard& board);
  void setRank(int rank);  // 0 if the player is not ranked

 private:
  RankItemView& ownRow_;
};
