#include "tour/kit/frame_costs.h"

#include <algorithm>
#include <ctime>
#include <sstream>

namespace tour {

double processorMs() {
  timespec time{};
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}

double FrameCosts::slowestMs() const { return ms.empty() ? 0 : std::ranges::max(ms); }

double FrameCosts::slowestSinceTouchMs() const {
  return lastTouchFrame < ms.size() ? *std::max_element(ms.begin() + static_cast<std::ptrdiff_t>(lastTouchFrame), ms.end()) : 0;
}

// Keeps the lower cost of each frame. If the runs cannot be compared frame by frame, keeps the one whose slowest frame costs less.
void FrameCosts::keepLowerCosts(const FrameCosts& repeated) {
  if (repeated.ms.size() == ms.size() && repeated.lastTouchFrame == lastTouchFrame)
    std::ranges::transform(ms, repeated.ms, ms.begin(), [](float a, float b) { return std::min(a, b); });
  else if (repeated.slowestMs() < slowestMs()) *this = repeated;
}

std::string FrameCosts::text() const {
  std::ostringstream out;
  out << lastTouchFrame;
  for (float frame : ms) out << ' ' << frame;
  return out.str();
}

FrameCosts FrameCosts::read(const std::string& text) {
  FrameCosts costs;
  std::istringstream in(text);
  in >> costs.lastTouchFrame;
  for (float frame = 0; in >> frame;) costs.ms.push_back(frame);
  return costs;
}

}  // namespace tour
