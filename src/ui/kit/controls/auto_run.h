#pragma once
// Sends a request repeatedly. As this spends the player's money, it never runs ahead of the server: each request waits for the answer to
// the previous one, and silence or a lost connection ends the run.
#include <functional>

#include "engine/base/ref.h"

class AutoRun : public Owner {
 public:
  struct Plan {
    int first = 0, interval = 0;    // ticks before the first request, and between two requests
    std::function<bool()> request;  // returns false if the request could not be sent, which ends the run
    std::function<void(bool running)> changed;
  };
  explicit AutoRun(Plan plan) : plan_(std::move(plan)) {}

  void start();
  void stop();
  void answered() { awaited_ = false; }
  bool running() const { return running_; }

 private:
  void tick();
  Plan plan_;
  bool running_ = false, awaited_ = false;
  int ticksLeft_ = 0;  // negative while the answer is late
};
