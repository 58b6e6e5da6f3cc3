/*
 * Passes calls to the SDK bridge in use, or to a dummy if none is set, and carries reports from
 * any thread to the handler. report() only queues; step() empties the queue and calls the handler
 * on its own thread.
 */
#include "engine/base/find.h"
#include "engine/base/log.h"
#include "engine/services/services.h"

namespace {
constexpr std::string_view MARK = "#@$";

struct NoSdk : SdkBridge {
  int sdkId() override { return 0; }
  std::string answer(int, const std::string&) override { return {}; }
};

SdkBridge*& current() {
  static SdkBridge* bridge = nullptr;
  return bridge;
}
}  // namespace

std::string SdkBridge::call(int code, const std::vector<std::string>& values) {
  if (current()) logLine("sdk call " + std::to_string(code));
  std::string joined = std::to_string(code);
  for (std::string value : values) {
    // Searches from the front again after each removal, because a removal can form a new mark:
    // "#@#@$$" becomes "#@$" and then "".
    for (size_t at = value.find(MARK); at != value.npos; at = value.find(MARK)) value.erase(at, MARK.size());
    joined.append(MARK).append(value);
  }
  return answer(code, joined);
}

void SdkBridge::report(int code, std::string text) {
  std::scoped_lock guard(lock_);
  reports_.emplace_back(code, std::move(text));
}

void SdkBridge::step() {
  std::vector<std::pair<int, std::string>> reports;
  {
    // The lock is held only for the swap, so the handler may call report() itself; such a report
    // waits for the next step().
    std::scoped_lock guard(lock_);
    reports.swap(reports_);
  }
  for (auto& [code, text] : reports) {
    logLine("sdk report " + std::to_string(code));
    handler_(code, std::move(text));
  }
}

SdkBridge& sdkBridge() {
  static NoSdk none;
  return current() ? *current() : none;
}
void useSdkBridge(SdkBridge* bridge) { current() = bridge; }

std::string TestSdkBridge::answer(int code, const std::string& joined) {
  calls.push_back(joined);
  return valueAt(answers, code);
}
TestSdkBridge& testSdkBridge() {
  static TestSdkBridge bridge;
  return bridge;
}
