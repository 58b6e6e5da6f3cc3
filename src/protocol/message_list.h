#pragma once
// All messages that there are: those of message_types.def, and those that are added beside their record.
//
//   ADD_MESSAGE(WELL_WISH, 21001);  // MessageType::WELL_WISH
//
// Everybody includes message_types.def, so a line there rebuilds the house. This rebuilds those who use the record.
#include <vector>

#include "protocol/message_type.h"

const std::vector<int>& allMessageTypes();

bool addMessageType(int number, const char* name);  // ends the program at its start when the number is taken

#define ADD_MESSAGE(name, number) \
  namespace MessageType {         \
  enum : int { name = number };   \
  }                               \
  inline const bool ADDED_##name = addMessageType(number, #name)
