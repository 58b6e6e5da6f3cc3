#pragma once
// What frames cost: processor time of the client's main thread, with drawing and with what the kernel does for it. The sandbox
// and the tour's own work are left out.
#include <string>
#include <vector>

namespace tour {

double processorMs();  // of this thread

struct FrameCosts {
  static constexpr double LIMIT_MS = 16.7;

  std::vector<float> ms;  // of each frame, in order
  size_t lastTouch = 0;   // the frame in which a finger last did something

  double slowest() const;
  double opening() const;  // the slowest since the last touch
  void keepLeast(const FrameCosts& again);

  std::string text() const;
  static FrameCosts read(const std::string& text);
};

}  // namespace tour
