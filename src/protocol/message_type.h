#pragma once
// MESSAGE(SYS_DATE, 20298) in a header of this directory defines MessageType::SYS_DATE as 20298. The same number can stand for a request
// and for a message from the server.
#include <string>
#include <vector>

#define MESSAGE(name, number)         \
  namespace MessageType {             \
  inline constexpr int name = number; \
  }

const std::vector<int>& allMessageTypes();
std::string messageName(int type);  // for the log; returns the number if the type is unknown
