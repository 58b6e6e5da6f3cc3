#pragma once
// The window for players who queue for a full server. It counts down by itself, and calls `login` when it is the player's turn.
#include <functional>

#include "ui/kit/windows/pop_up.h"

class StartLoginQueuingPanel : public PopUp {
 public:
  StartLoginQueuingPanel(int queuePosition, int queue, int step, std::function<void()> login);  // step: people let in at a time

 private:
  void tick();
  void showNumbers();
  int num_, queuingNum_;     // people ahead of the player, and in the whole queue
  int lowNum_, remainTime_;  // people let in at a time, and seconds left
  int count_ = 0;            // ticks since the queue last moved
  int count1_ = 0;           // ticks since the last full second
  std::function<void()> login_;
};
