#include "protocol/message_type.h"

// The build copies the lines MESSAGE(name, number, ...) of all headers in this folder to message_types.def, as NUMBERED(...).
std::string messageName(int type) {
  switch (type) {  // two messages with the same number cause a compile error
#define NUMBERED(name, number, ...) \
  case number: return #name;
#include "protocol/message_types.def"
#undef NUMBERED
  }
  return std::to_string(type);
}

const std::vector<int>& allMessageTypes() {
  enum : int {  // two messages with the same name cause a compile error
#define NUMBERED(name, number, ...) name = number,
#include "protocol/message_types.def"
#undef NUMBERED
  };
  static const std::vector<int> types{
#define NUMBERED(name, number, ...) name,
#include "protocol/message_types.def"
#undef NUMBERED
  };
  return types;
}
