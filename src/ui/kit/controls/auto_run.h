#pragma once
// Sends a request again and again. It spends the player's money, so it never runs ahead of the server: each request waits for the
// answer to the last one, and silence or a lost connection ends the run.
#include <functional>

#include "engine/base/ref.h"

class AutoRun : public Owner {
 public:
  struct Plan {
    int first = 0, interval = 0;    // ticks until the first request, and between two
    std::function<bool()> request;  // false: it could not be sent, which ends the run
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
  int ticksLeft_ = 0;  // below 0 while the answer is late
};
