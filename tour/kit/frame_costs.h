#pragma once
// What frames cost: processor time of the client's main thread, including drawing and the kernel's work for it, but not the sandbox and the
// tour itself.
#include <string>
#include <vector>

namespace tour {

double processorMs();  // processor time that the calling thread has used

struct FrameCosts {
  static constexpr double LIMIT_MS = 16.7;

  std::vector<float> ms;      // of each frame, in order
  size_t lastTouchFrame = 0;  // index of the frame with the last touch

  double slowestMs() const;
  double slowestSinceTouchMs() const;  // ms of the slowest frame since the last touch
  void keepLowerCosts(const FrameCosts& repeated);

  std::string text() const;
  static FrameCosts read(const std::string& text);
};

}  // namespace tour
