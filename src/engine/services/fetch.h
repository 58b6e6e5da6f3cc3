#pragma once
// Downloads from one URL, for http::get() and PacketUpdater.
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
  int patience = 20;  // gives up when less than 1 KB per second has arrived for this many seconds
  bool run() const;   // waits for the reply, so only background threads may call it; logs a failure and returns false
};
std::string withoutQuery(std::string_view url);              // the URL as the log shows it, without query and password
std::optional<std::string> testReply(std::string_view url);  // the reply from http::serve() in tests; otherwise nullopt
