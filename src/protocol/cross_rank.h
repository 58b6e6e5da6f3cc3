#pragma once
// Daily rankings across all servers.
#include <string>
#include <vector>

#include "engine/services/socket.h"
#include "protocol/message_type.h"

struct CrossRank {
  static constexpr int CLOSING_TIME_SECONDS = (23 * 60 + 50) * 60;  // seconds since midnight
  enum Type : int { recharge = 1, flowers, spending, fireworks };   // what the players are ranked by
  struct Entry {
    int rank = 0, value = 0;
    // The player who holds this rank. Only sent for the rankings of flowers and fireworks.
    int64_t userId = 0;
    int vipLevel = 0;
    std::string name;
    int serverId = 0, fight = 0;
  };
  Type type{};
  int myRank = 0, selfValue = 0, totalPage = 0;
  std::vector<Entry> entries;
  void fields(auto& io) {
    io.byte(type).int32(myRank).int32(selfValue).ubyte(totalPage);
    io.template list<uint8_t>(entries, [this](auto& each, Entry& entry) {
      each.int16(entry.rank);
      if (type == flowers || type == fireworks)
        each.number(entry.userId).byte(entry.vipLevel).text(entry.name).int16(entry.serverId).int32(entry.fight);
      each.int32(entry.value);
    });
  }
};

struct CrossRankRequest {
  CrossRank::Type type{};
  int page = 1, count = 0;
  void fields(auto& io) { io.byte(type).byte(page).byte(count); }
};

MESSAGE(CROSS_RECHARGE_RANK_INFO, 12060, CrossRankRequest, CrossRank)

namespace SceneMessageSender {
inline void sendGetRankInfo(CrossRank::Type type, int page, int count) {
  serverSocket().send(MessageType::CROSS_RECHARGE_RANK_INFO, {type, page, count});
}
}  // namespace SceneMessageSender
