// Messages that request and deliver the leaderboards, one page at a time.
#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "core/career.h"
#include "engine/services/socket.h"
#include "protocol/message_type.h"

enum class RankKind : int { level = 1, rider, pet, wing, god, sprite, fazhen, longhun, fabao, lingmai, arena, fight, club };

// On the guild leaderboard, `userId` and `level` belong to the guild; `stage` is the number of members, `othersFight` the guild's strength
// and `userName` its leader.
struct RankItemInfo {
  int64_t userId = 0;
  int rank = 0;  // counted from 1
  int level = 0;
  Career career{};
  int personFight = 0, serverId = 0, vipLevel = 0;
  int stage = 0, othersFight = 0;  // of what is ranked, such as the companion
  std::string userName, otherName, clubName;
  void fields(auto& io) {
    io.number(userId).ubyte(rank).int16(level).byte(career).int32(personFight).int16(serverId).int16(vipLevel);
    io.int32(stage).int32(othersFight).text(userName).text(otherName).text(clubName);
  }
};

struct RankInfoRecord {
  RankKind kind{};
  int ownRank = 0;  // 0: not on the board
  int pages = 0;
  std::vector<RankItemInfo> entries;
  void fields(auto& io) { io.byte(kind).ubyte(ownRank).ubyte(pages).template list<uint8_t>(entries); }
};

struct RankInfoRequest {
  RankKind kind{};
  int page = 1, count = 0;
  void fields(auto& io) { io.byte(kind).byte(page).byte(count); }
};

MESSAGE(RANK_CLUB_INFO, 11018, NotSent, NotSent)
MESSAGE(RANK_INFO, 12055, RankInfoRequest, RankInfoRecord)

namespace CommonMessageAdder {
inline void sendNewRankInfo(RankKind kind, int page, int count) { serverSocket().send(MessageType::RANK_INFO, {kind, page, count}); }
}  // namespace CommonMessageAdder
