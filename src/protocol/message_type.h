#pragma once
#include <string>
#include <vector>

namespace MessageType {
enum : int {
#define MESSAGE(name, number) name = number,
#include "protocol/message_types.def"
#undef MESSAGE
};
}  // namespace MessageType

const std::vector<int>& allMessageTypes();
std::string messageName(int type);  // for the log; an unknown type is called by its number
