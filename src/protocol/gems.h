#pragma once
#include <vector>

#include "protocol/message_type.h"
#include "protocol/values.h"

MESSAGE(BAOSHI_LIST, 20021)

// The gems in one equipment slot. BAOSHI_UPGRADE contains one such record, BAOSHI_LIST the records of all equipment slots.
struct GemPlaceRecord {
  struct Slot {
    int number = 0, exp = 0, level = 0;
    void fields(auto& io) { io.byte(number).int32(exp).byte(level); }
  };
  int equipmentSlot = 0;
  std::vector<Slot> slots;
  void fields(auto& io) { io.byte(equipmentSlot).template list<uint8_t>(slots); }
};
struct BaoshiList {
  std::vector<GemPlaceRecord> places;
  void fields(auto& io) { io.template list<uint8_t>(places); }
};
