#pragma once
#include <cstdint>

#include "ui/kit/view.h"

// Fills while the own player is busy with something; then progress_complete tells with what.
class BaseProgressBar : public View {
 public:
  enum Type { Collect = 1, Ready = 2 };
  BaseProgressBar(int64_t milliseconds, Type busyWith, std::string_view text);
  const Type type;

 private:
  void tick();
  int64_t startTime_, totalTime_;
};
