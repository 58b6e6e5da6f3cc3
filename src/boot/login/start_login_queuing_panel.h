#pragma once
// The window for players who queue for a full server. It counts down by itself, and calls `login` when it is the player's turn.
#include <functional>

#include "ui/kit/windows/pop_up.h"

class StartLoginQueuingPanel : public PopUp {
 public:
  StartLoginQueuingPanel(int queuePosition, int queue, int admittedPerStep, std::function<void()> login);

 private:
  void tick();
  void showNumbers();
  int playersAhead_, queueLength_, admittedPerStep_, secondsLeft_;
  int ticksSinceStep_ = 0, ticksSinceSecond_ = 0;
  std::function<void()> login_;
};
