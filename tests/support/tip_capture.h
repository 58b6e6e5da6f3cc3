#pragma once
#include <string>
#include <utility>

#include "core/notice.h"

// Receives the floating messages while the object exists.
class TipCapture : private Notice {
 public:
  TipCapture() { useNotice(this); }
  TipCapture(const TipCapture&) = delete;
  ~TipCapture() { useNotice(nullptr); }
  std::string take() { return std::exchange(latest_, ""); }  // the latest message since the last call; "" = none

 private:
  void showTip(std::string_view text) override { latest_ = text; }
  void showCombatChange(int64_t, int64_t) override {}
  std::string latest_;
};
