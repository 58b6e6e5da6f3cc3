#pragma once
// Fault injection, to see how a client copes. Tests set the fields; the program takes them as name=value arguments. In all fields
// except `version`, 0 = no fault.
#include <set>
#include <string_view>

#include "core/global_data.h"

namespace sandbox {

struct Trouble {
  int delay = 0;                               // ms by which every message is late
  int version = GlobalData::weekVersion;       // version that the server reports
  int turnAway = 0;                            // code of the reason for refusing every login: 2 = server full, 3 = barred, 5 = failed ...
  int queue = 0;                               // number of people ahead in the login queue
  int cut = 0;                                 // type of the messages that lose their last byte
  int hangUp = 0;                              // type of the request that ends the connection
  int badLength = 0;                           // type of the messages that announce more bytes than a message may have
  int damagedPackets = 0;                      // 1 = update packets arrive cut in half
  int webError = 0;                            // HTTP status with which every web page answers
  std::set<int> unanswered;                    // requests of these types are ignored
  bool set(std::string_view name, int value);  // false if there is no such field
};

}  // namespace sandbox
