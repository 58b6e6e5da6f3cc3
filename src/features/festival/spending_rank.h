#pragma once
// The festival page with today's ranking of players by gold spent, and the prizes for each range of ranks.
#include "engine/scene/label.h"
#include "ui/kit/controls/rows_by_id.h"
#include "ui/kit/text/count_down_label.h"
#include "ui/kit/view.h"

class DoubleElevenFive : public View {
 public:
  DoubleElevenFive();
  void onSceneChange(bool onScene) override;

 private:
  void requestRanking();
  void initView();  // also called after each change

  CountDownLabel timeLeft_{at<Label>("timeLabel")};
  RowsById prizeRows_;  // a row for each range of ranks, by index in the prize table
};
