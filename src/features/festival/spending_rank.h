#pragma once
// The festival page with today's ranking of players by gold spent, and the prizes for each range of ranks.
#include "engine/scene/label.h"
#include "ui/kit/controls/rows_by_id.h"
#include "ui/kit/text/count_down_label.h"
#include "ui/kit/view.h"

class DoubleElevenFive : public View {
 public:
  DoubleElevenFive();
  void shown(bool onScene) override;

 private:
  void ask();
  void initView();

  CountDownLabel left_{at<Label>("timeLabel")};
  RowsById bands_;  // a row for each range of ranks, by index in the prize table
};
