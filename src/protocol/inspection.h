#pragma once
// Inspection of another player. The server first answers with INFO_QUERY, then with one message for each of that player's companions, and
// finally with OATH_INFO_2.

#include <string>
#include <vector>

#include "protocol/companions.h"
#include "protocol/items.h"
#include "protocol/message_type.h"
#include "protocol/outfits.h"
#include "protocol/player.h"

struct InfoQueryRequest {
  int64_t userId = 0;
  void fields(auto& io) { io.number(userId); }
};

struct InfoQuery {
  struct Gems {
    int equipmentSlot = 0;
    std::vector<int> levels;  // levels of the gems that belong to this equipment slot
    void fields(auto& io) {
      io.byte(equipmentSlot).template list<uint8_t>(levels, [](auto& each, int& level) { each.byte(level); });
    }
  };
  struct Worn {
    int position = 0;
    GoodsRecord goods;
    void fields(auto& io) { io.int32(position).record(goods); }
  };

  int64_t userId = 0;  // 0: there is no such player
  std::vector<Gems> gems;
  DetailRecord detail;
  std::vector<Worn> equipment;
  std::vector<InspectedPiece> companionPieces;
  bool married = false;
  int marryType = 0;
  std::string marryName;
  bool hasFashion = false, hasFootPrints = false;
  FashionRecord fashion;
  FootPrintRecord footPrints;

  void fields(auto& io) {
    io.number(userId);
    if (userId <= 0) return;
    io.template list<uint8_t>(gems).record(detail).template list<int32_t>(equipment).template list<uint8_t>(companionPieces);
    io.boolean(married);
    if (married) io.byte(marryType).text(marryName);
    io.boolean(hasFashion);
    if (hasFashion) io.record(fashion);
    io.boolean(hasFootPrints);
    if (hasFootPrints) io.record(footPrints);
  }
};

struct SwornNames {  // the other members of the inspected player's oath
  std::vector<std::string> names;
  void fields(auto& io) {
    io.template list<uint8_t>(names, [](auto& each, std::string& name) { each.text(name); });
  }
};

MESSAGE(OATH_INFO_2, 20216, NotSent, SwornNames)
MESSAGE(INFO_QUERY, 20432, InfoQueryRequest, InfoQuery)
