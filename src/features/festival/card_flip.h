#pragma once
// Twelve cards, of which nine may be turned. Before the first, all their prizes are on show.
#include "core/count_down.h"
#include "engine/scene/label.h"
#include "ui/kit/text/count_down_label.h"
#include "ui/kit/view.h"

class DoubleElevenFour : public View {
 public:
  DoubleElevenFour();

 private:
  void updateView();
  void showPreview();
  void showHand();
  void start();
  void touchCard(int position);
  void askAgain();

  bool preview_ = true;
  CountDownLabel left_{at<Label>("timeLabel")};
  size_t turned_ = 0;     // cards, when it was last drawn
  int lastsTo_ = 0;       // the hand that was last drawn
  CountDown unanswered_;  // since the last flip
};
