#pragma once
// A game with twelve cards, of which nine may be turned. Before the first turn, the prizes of all cards are shown.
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
  size_t turned_ = 0;     // number of turned cards that the view shows
  int lastsTo_ = 0;       // server time in seconds at which new cards replace those that the view shows
  CountDown unanswered_;  // time that the server has left to answer the latest flip
};
