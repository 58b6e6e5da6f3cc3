#pragma once
// The headers of this directory declare each message below its records:
//
//   MESSAGE(BOX_MOVE, 20028, BoxMoveRequest, NotSent)
//
// defines MessageType::BOX_MOVE. The client sends a BoxMoveRequest with the number 20028, the server sends nothing with it.
// engine/services/message.h lists what else can stand in place of a record.
#include <string>
#include <vector>

#include "engine/services/message.h"

#define MESSAGE(name, number, FromClient, FromServer)            \
  namespace MessageType {                                        \
  inline constexpr Message<FromClient, FromServer> name{number}; \
  }

const std::vector<int>& allMessageTypes();
std::string messageName(int type);  // for the log; returns the number if the type is unknown
