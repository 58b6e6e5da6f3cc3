#pragma once
// The customer service on the web, as "support" in res/config.json names it. Without a host and a key there is none.

#include <string>

struct SupportConfig {
  std::string host;          // https unless it says otherwise
  std::string key;           // signs the login; never sent, never logged
  std::string group, phone;  // other ways to reach the service
  bool exists() const { return !host.empty() && !key.empty(); }
};

inline SupportConfig supportConfig;
