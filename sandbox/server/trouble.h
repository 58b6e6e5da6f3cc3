#pragma once
// Fault injection, to see how a client copes. Tests set the fields; the program takes them as name=value arguments.
#include <set>
#include <string_view>

#include "core/global_data.h"

namespace sandbox {

struct Trouble {
  int delay = 0;                               // ms that every message comes late
  int version = GlobalData::weekVersion;       // that the server speaks
  int turnAway = 0;                            // every login is refused: 2 full, 3 barred, 5 failed ...
  int queue = 0;                               // people before the next one who wants in
  int cut = 0;                                 // messages of this type lose their last byte
  int hangUp = 0;                              // a request of this type ends the connection
  int badLength = 0;                           // messages of this type announce more than a message may hold
  int damagedPackets = 0;                      // packets of the update arrive cut in half
  int webError = 0;                            // the status with which every web page answers
  std::set<int> unanswered;                    // requests of these types are overheard
  bool set(std::string_view name, int value);  // false: no such trouble
};

}  // namespace sandbox
