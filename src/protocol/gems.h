/*
 * Describes the gems in the equipment as one SlotGems per slot, which the server sends for several
 * slots in BaoshiList and for a single one as the answer to BAOSHI_UPGRADE.
 */
#pragma once
#include <vector>

#include "protocol/message_type.h"
#include "protocol/values.h"

// The gems in one equipment slot.
struct SlotGems {
  static constexpr int GEM_COUNT = 3;
  struct Gem {
    int number = 0, exp = 0, level = 0;
    void fields(auto& io) { io.byte(number).int32(exp).byte(level); }
  };
  int equipmentSlot = 0;
  // The list carries its own count, so its size is not bound to GEM_COUNT.
  std::vector<Gem> gems;
  void fields(auto& io) { io.byte(equipmentSlot).template list<uint8_t>(gems); }
};
struct BaoshiList {
  std::vector<SlotGems> equipment;
  void fields(auto& io) { io.template list<uint8_t>(equipment); }
};

MESSAGE(BAOSHI_LIST, 20021, NotSent, BaoshiList)
