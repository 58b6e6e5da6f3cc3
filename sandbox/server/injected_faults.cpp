/*
 * Maps a name and a number to one field of InjectedFaults through a table of references, so that
 * an assignment to a table entry changes the field itself.
 */
#include "sandbox/server/injected_faults.h"

namespace sandbox {

bool InjectedFaults::set(std::string_view name, int value) {
  const struct {
    std::string_view name;
    int& value;
  } faults[] = {{"delay", delayMs},          {"version", version},   {"turnAway", refusalCode},    {"queue", queueLength},
                {"truncate", truncatedType}, {"hangUp", hangUpType}, {"badLength", badLengthType}, {"damagedPackets", damagedPackets},
                {"webError", webError}};
  for (auto& fault : faults) {
    if (fault.name != name) continue;
    fault.value = value;
    return true;
  }
  if (name != "unanswered") return false;
  // Repeated calls add further types, whereas a repeated name from the table replaces the earlier
  // value.
  unansweredTypes.insert(value);
  return true;
}

}  // namespace sandbox
