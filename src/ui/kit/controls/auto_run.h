#pragma once
// Sends a request repeatedly. As this spends the player's money, it never runs ahead of the server: each request waits for the answer to
// the previous one, and silence or a lost connection ends the run.
#include <functional>

#include "engine/base/ref.h"

class View;

class AutoRun : public Owner {
 public:
  struct Plan {
    int firstDelayTicks = 0;        // before the first request
    int intervalTicks = 0;          // between two requests
    std::function<bool()> request;  // returns false if the request could not be sent, which ends the run
    std::function<void(bool isRunning)> onChange;
  };
  AutoRun(View& screen, Plan plan);

  void start();
  void stop();
  void onAnswer() { isAwaitingAnswer_ = false; }
  bool isRunning() const { return isRunning_; }

 private:
  void tick();
  Plan plan_;
  bool isRunning_ = false, isAwaitingAnswer_ = false;
  int ticksLeft_ = 0;  // negative while the answer is late
};
