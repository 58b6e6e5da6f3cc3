#pragma once
// A game with twelve cards, of which nine may be turned. Before the first turn, the prizes of all cards are shown.
#include "core/count_down.h"
#include "core/server_time.h"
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
  void startGame();
  void flipCard(int cardNumber);
  void requestHandAgain();

  bool isPreview_ = true;
  CountDownLabel timeLeft_{at<Label>("timeLabel")};
  size_t turnedCount_ = 0;   // as shown
  ServerTime handEndsAt_{};  // when new cards replace the shown ones
  CountDown answerTimeout_;  // of the latest flip
};
