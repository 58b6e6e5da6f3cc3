#pragma once
#include <cstdint>

#include "core/events/global.h"
#include "ui/kit/view.h"

// The cast bar: fills while the local player gathers something or a fighter prepares an attack, then dispatches the event progress_complete
// with its type.
class BaseProgressBar : public View {
 public:
  using enum ProgressType::Type;
  BaseProgressBar(int64_t milliseconds, ProgressType::Type busyWith, std::string_view text);
  const ProgressType::Type type;

 private:
  void tick();
  int64_t startMs_, totalMs_;
};
