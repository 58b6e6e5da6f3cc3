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

double FrameCosts::slowest() const { return ms.empty() ? 0 : std::ranges::max(ms); }

double FrameCosts::opening() const {
  return lastTouch < ms.size() ? *std::max_element(ms.begin() + static_cast<std::ptrdiff_t>(lastTouch), ms.end()) : 0;
}

// Keeps the lower cost of each frame. If the runs cannot be compared frame by frame, keeps the one whose slowest frame costs less.
void FrameCosts::keepLeast(const FrameCosts& again) {
  if (again.ms.size() == ms.size() && again.lastTouch == lastTouch)
    std::ranges::transform(ms, again.ms, ms.begin(), [](float a, float b) { return std::min(a, b); });
  else if (again.slowest() < slowest()) *this = again;
}

std::string FrameCosts::text() const {
  std::ostringstream out;
  out << lastTouch;
  for (float frame : ms) out << ' ' << frame;
  return out.str();
}

FrameCosts FrameCosts::read(const std::string& text) {
  FrameCosts costs;
  std::istringstream in(text);
  in >> costs.lastTouch;
  for (float frame = 0; in >> frame;) costs.ms.push_back(frame);
  return costs;
}

}  // namespace tour
