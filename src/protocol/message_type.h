#pragma once
// MESSAGE(SYS_DATE, 20298) in the header of a topic numbers MessageType::SYS_DATE. Both directions share the numbers.
#include <string>
#include <vector>

#define MESSAGE(name, number)         \
  namespace MessageType {             \
  inline constexpr int name = number; \
  }

const std::vector<int>& allMessageTypes();
std::string messageName(int type);  // for the log; returns the number if the type is unknown
