/*
 * Measures elapsed time with a clock that never runs backwards, and names the system the program
 * was compiled for.
 */
#include <chrono>

#include "engine/app/app.h"

#ifdef __APPLE__
#include <TargetConditionals.h>
#endif

namespace {
int64_t nanoseconds() { return std::chrono::steady_clock::now().time_since_epoch() / std::chrono::nanoseconds(1); }
}  // namespace

Stopwatch::Stopwatch() : start_(nanoseconds()) {}
double Stopwatch::ms() const { return static_cast<double>(nanoseconds() - start_) / 1e6; }

Platform platform() {
#if defined(__ANDROID__)
  return Platform::android;
#elif defined(__APPLE__) && TARGET_OS_IPHONE
  // __APPLE__ is defined on iOS too, so this test must precede the one for mac.
  return Platform::ios;
#elif defined(__APPLE__)
  return Platform::mac;
#elif defined(_WIN32)
  return Platform::windows;
#else
  return Platform::linux_;
#endif
}
