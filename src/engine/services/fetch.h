#pragma once
// The HTTP transport behind http::get and the packet updater.
#include <functional>
#include <optional>
#include <string>
#include <string_view>

struct Fetch {
  std::string url;
  int seconds = 0;  // for the whole reply; 0 = as long as it moves on
  size_t mostBytes = 0;
  std::function<bool(std::string_view)> take;  // each piece as it comes; false ends it
  std::function<void(int percent)> progress;
  int patience = 20;  // seconds with less than a kilobyte each
  bool run() const;   // waits for the reply: for workers only; false has been logged
};
std::string withoutQuery(std::string_view url);              // for the log
std::optional<std::string> testReply(std::string_view url);  // when a test stands in for the web
