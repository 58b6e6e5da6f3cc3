/*
 * Carries a duel from the search to its result, along with the player's standing and the rank
 * list. zhanXianMatchBegin() asks for an opponent and ZxMatchBegin answers with a code;
 * zhanXianMatchEnd() sends ZX_MATCH_QUIT, which has no answer. The result comes unasked as
 * ZxQuitInfo, while ZxInfo and ZxRank can be requested at any time.
 */
#pragma once
// Messages about the ranked duel between two players.

#include "core/career.h"
#include "core/server_time.h"
#include "engine/services/socket.h"
#include "protocol/message_type.h"
#include "protocol/values.h"

struct ZxInfo {
  static constexpr int FIGHTS_PER_AWARD = 5, ATTEMPT_COOLDOWN_SECONDS = 600;
  int selfRank = 0;
  int time = 0;  // remaining attempts
  int score = 0, duan = 1;
  // Tells whether an award is ready, so the client need not work it out from fights.
  int hasAward = 0;  // above 0 = yes
  int fights = 0;
  // If it is 1000, the next attempt comes at 1600.
  ServerTime cdTime{};  // the next attempt is added ATTEMPT_COOLDOWN_SECONDS after it
  void fields(auto& io) { io.int32(selfRank).byte(time).int32(score).byte(duan).byte(hasAward).int16(fights).int32(cdTime); }
};

struct ZxRankRequest {
  // The page size travels as one byte but the page as 32 bits, so only the page may grow large.
  int page = 1, pageSize = 0;
  void fields(auto& io) { io.int32(page).byte(pageSize); }
};

struct ZhanXianRankItemInfo {
  int64_t userId = 0;
  std::string name;
  int rank = 0;
  Career career{};
  int vip = 0, level = 0, serverId = 0, duan = 0, score = 0;
  void fields(auto& io) {
    io.number(userId).text(name).int32(rank).byte(career).byte(vip).int16(level).int16(serverId).byte(duan).int32(score);
  }
};

struct ZxRank {
  int totalCount = 0, page = 1;
  std::vector<ZhanXianRankItemInfo> rows = {};
  void fields(auto& io) { io.int32(totalCount).int32(page).template list<int16_t>(rows); }
};

struct ZxMatchBegin {
  static constexpr int COUNTDOWN_SECONDS = 10;  // before the duel begins
  // The answer to a search request; searching is 0 and therefore also the value of a fresh record.
  enum Code : int { searching = 0, failed = 1, closed = 2 };
  Code code{};
  void fields(auto& io) { io.byte(code); }
};

struct ZxQuitInfo {
  bool result = false;  // true = won
  // score has 32 bits on the wire and addScore only 16.
  int duan = 1, score = 0, addScore = 0, resultPrestige = 0, resultExp = 0;
  void fields(auto& io) { io.boolean(result).byte(duan).int32(score).int16(addScore).int32(resultPrestige).int32(resultExp); }
};

MESSAGE(ZX_ADDTIME, 20386, NoFields, NotSent)
MESSAGE(ZX_AWARD, 20387, NoFields, NotSent)
MESSAGE(ZX_INFO, 20388, NoFields, ZxInfo)
MESSAGE(ZX_MATCH_BEGIN, 20389, NoFields, ZxMatchBegin)
MESSAGE(ZX_MATCH_QUIT, 20390, NoFields, NotSent)
MESSAGE(ZX_QUIT_INFO, 20391, NotSent, ZxQuitInfo)
MESSAGE(ZX_RANK, 20392, ZxRankRequest, ZxRank)

namespace CommonMessageAdder {
inline void getZhanXianInfo() { serverSocket().send(MessageType::ZX_INFO); }
inline void getZhanXianRank(int page, int pageSize) { serverSocket().send(MessageType::ZX_RANK, {page, pageSize}); }
inline void zhanXianMatchBegin() { serverSocket().send(MessageType::ZX_MATCH_BEGIN); }
inline void zhanXianMatchEnd() { serverSocket().send(MessageType::ZX_MATCH_QUIT); }
inline void zhanXianGetReward() { serverSocket().send(MessageType::ZX_AWARD); }
inline void zhanXianAddTime() { serverSocket().send(MessageType::ZX_ADDTIME); }
}  // namespace CommonMessageAdder
