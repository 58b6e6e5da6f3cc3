#include "sandbox/server/trouble.h"

namespace sandbox {

bool Trouble::set(std::string_view name, int value) {
  const struct {
    std::string_view name;
    int& value;
  } all[] = {{"delay", delay},      {"version", version}, {"turnAway", turnAway},   {"queue", queue},
             {"cut", cut},          {"hangUp", hangUp},   {"badLength", badLength}, {"damagedPackets", damagedPackets},
             {"webError", webError}};
  for (auto& one : all)
    if (one.name == name) {
      one.value = value;
      return true;
    }
  if (name == "unanswered") return unanswered.insert(value), true;
  return false;
}

}  // namespace sandbox
