#pragma once
// Fault injection, to see how a client copes. Tests set the fields; the program takes them as name=value arguments. In all fields
// except `version`, 0 = no fault.
#include <set>
#include <string_view>

#include "core/global_data.h"

namespace sandbox {

struct InjectedFaults {
  int delayMs = 0;                             // of every message
  int version = GlobalData::weekVersion;       // version that the server reports
  int refusalCode = 0;                         // every login is refused with this reason: 2 = server full, 3 = barred, 5 = failed ...
  int queueLength = 0;                         // number of people ahead in the login queue
  int truncatedType = 0;                       // messages of this type lose their last byte
  int hangUpType = 0;                          // a request of this type ends the connection
  int badLengthType = 0;                       // messages of this type announce more bytes than a message may have
  int damagedPackets = 0;                      // 1 = update packets arrive cut in half
  int webError = 0;                            // HTTP status with which every web page answers
  std::set<int> unansweredTypes;               // requests of these types are ignored
  bool set(std::string_view name, int value);  // false if there is no such fault
};

}  // namespace sandbox
