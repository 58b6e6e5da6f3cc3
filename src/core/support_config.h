#pragma once
// The web-based customer service, from "support" in res/config.json. It is disabled without a host and a key.

#include <string>

struct SupportConfig {
  static constexpr int QUESTIONS_PER_PAGE = 4;

  std::string host;          // https unless it names another scheme
  std::string key;           // signs the login; must never be sent or logged
  std::string group, phone;  // other ways to reach the service
  bool exists() const { return !host.empty() && !key.empty(); }
};

inline SupportConfig supportConfig;
