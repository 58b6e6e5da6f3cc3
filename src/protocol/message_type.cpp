#include "protocol/message_type.h"

std::string messageName(int type) {
  switch (type) {  // two messages with one number do not compile
#define MESSAGE(name, number) \
  case number: return #name;
#include "protocol/message_types.def"
#undef MESSAGE
  }
  return std::to_string(type);
}

const std::vector<int>& allMessageTypes() {
  static const std::vector<int> types{
#define MESSAGE(name, number) number,
#include "protocol/message_types.def"
#undef MESSAGE
  };
  return types;
}
