#pragma once
// The queue before a full server. It moves by itself; the login follows when the place is reached.
#include <functional>

#include "ui/kit/windows/pop_up.h"

class StartLoginQueuingPanel : public PopUp {
 public:
  StartLoginQueuingPanel(int place, int queue, int step, std::function<void()> login);  // step: people let in at a time

 private:
  void tick();
  void showNumbers();
  int num_, queuingNum_, lowNum_, remainTime_;
  int count_ = 0, count1_ = 0;  // ticks
  std::function<void()> login_;
};
