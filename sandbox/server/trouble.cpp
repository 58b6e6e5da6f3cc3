/*
 * Sets a fault by its name: a table pairs names with references to the fields they fill, and the
 * one name outside it adds its value to a set, so that several can gather there.
 */
#include "sandbox/server/trouble.h"

namespace sandbox {

bool Trouble::set(std::string_view name, int value) {
  const struct {
    std::string_view name;
    int& value;
  } faults[] = {{"delay", delayMs},     {"version", version},   {"turnAway", refusalCode},    {"queue", queueLength},
                {"cut", truncatedType}, {"hangUp", hangUpType}, {"badLength", badLengthType}, {"damagedPackets", damagedPackets},
                {"webError", webError}};
  for (auto& fault : faults) {
    if (fault.name != name) continue;
    fault.value = value;
    return true;
  }
  if (name != "unanswered") return false;
  unansweredTypes.insert(value);
  return true;
}

}  // namespace sandbox
