#pragma once
// Downloads from one URL, for http::get() and PacketUpdater.
#include <functional>
#include <optional>
#include <string>
#include <string_view>

struct Fetch {
  std::string url;
  int maxSeconds = 0;  // for the whole reply; 0 = no limit while data keeps coming
  size_t maxBytes = 0;
  std::function<bool(std::string_view)> onData;  // gets each piece of the reply; returns false to cancel
  std::function<void(int percent)> onProgress;
  int maxSlowSeconds = 20;  // gives up when less than 1 KB per second has arrived for this long
  bool run() const;         // waits for the reply, so only background threads may call it; logs a failure and returns false
};
std::string withoutQuery(std::string_view url);              // the URL as the log shows it, without query and password
std::optional<std::string> testReply(std::string_view url);  // the reply from http::setTestServer() in tests; otherwise nullopt
