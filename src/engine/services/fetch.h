#pragma once
// The HTTP transport behind http::get and the packet updater.
#include <functional>
#include <optional>
#include <string>
#include <string_view>

struct Fetch {
  std::string url;
  int seconds = 0;  // limit for the whole reply; 0 = no limit while data keeps coming
  size_t mostBytes = 0;
  std::function<bool(std::string_view)> take;  // gets each piece of the reply; returns false to cancel
  std::function<void(int percent)> progress;
  int patience = 20;  // gives up after this many seconds with less than a kilobyte each
  bool run() const;   // waits for the reply, so only workers may call it; false = failed, and logged
};
std::string withoutQuery(std::string_view url);              // for the log
std::optional<std::string> testReply(std::string_view url);  // the reply of a test that stands in for the web; else nullopt
