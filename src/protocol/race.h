#pragma once
// The race through the spirit realm.
#include "core/server_time.h"
#include "protocol/copies.h"

// A contest of the spirit realm, in which players compete for the most damage to three bosses, one after the other.
struct SandaCopyInfo {
  static constexpr int BOSS_COUNT = 3;
  struct Damage {
    int64_t id = 0;
    int serverId = 0;
    std::string name;
    int64_t heartHp = 0;
    void fields(auto& io) { io.number(id).int16(serverId).text(name).number(heartHp); }
  };
  int sign = 0;  // number of defeated bosses
  ServerTime endTime{};
  std::vector<Damage> damages;
  void fields(auto& io) { io.byte(sign).int32(endTime).template list<uint8_t>(damages); }
};

struct SandaAward {
  std::vector<GoodsCount> goods;
  void fields(auto& io) { io.template list<uint8_t>(goods, EACH_AWARD); }
};

MESSAGE(SANDA_AWARD, 20257, NotSent, SandaAward)
MESSAGE(SANDA_CANEL_MATCH, 20258, NoFields, NotSent)
MESSAGE(SANDA_COPY_INFO, 20259, NoFields, SandaCopyInfo)
MESSAGE(SANDA_MATCHING, 20260, CopyRequest, Unread)

namespace CommonMessageAdder {
inline void sendSanDaMatching(int copyId) { serverSocket().send(MessageType::SANDA_MATCHING, {copyId}); }
inline void sendCancelSanDaMatching() { serverSocket().send(MessageType::SANDA_CANEL_MATCH); }
inline void sendGetSandaCopyInfo() { serverSocket().send(MessageType::SANDA_COPY_INFO); }
}  // namespace CommonMessageAdder
