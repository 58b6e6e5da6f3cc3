#pragma once
#include <cstdint>

#include "ui/kit/view.h"

// The cast bar: fills while the local player gathers something or a fighter prepares an attack, then dispatches the event progress_complete
// with its type.
class BaseProgressBar : public View {
 public:
  enum Type { Watched = -1, Collect = 1, Ready = 2 };  // Watched: another player's bar, which ends without the event
  BaseProgressBar(int64_t milliseconds, Type busyWith, std::string_view text);
  const Type type;

 private:
  void tick();
  int64_t startMs_, totalMs_;
};
