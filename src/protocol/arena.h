/*
 * Defines the requests and answers of the arenas and the functions that send them. The `fields`
 * method of each struct lists its values in the order in which they travel, so it is the wire
 * format, whatever the order of the members. Callers use the functions at the end, which fill in a
 * request and send it either directly or as a paid request.
 */
#pragma once
// Messages about the two arenas. Each begins with the kind of the arena.

#include "core/career.h"
#include "core/server_time.h"
#include "engine/services/socket.h"
#include "protocol/message_type.h"
#include "protocol/paid_request.h"
#include "protocol/player.h"
#include "protocol/values.h"

namespace ArenaKind {
// These numbers travel as one byte, so they must stay equal to those of the server.
enum Kind : int { prestige = 1, honour = 2 };
}

// Shared by the five requests that need nothing but the kind; the message type tells them apart.
struct ArenaRequest {
  ArenaKind::Kind kind{};
  void fields(auto& io) { io.byte(kind); }
};

struct ArenaInfoRecord {
  ArenaKind::Kind kind{};
  int rank = 0;
  bool canGainAward = false;
  int awardRank = 0, times = 0;
  ServerTime cdTime{};  // when the next attempt is added
  int activeTimes = 0, activeFightValue = 0, todayCount = 0;
  void fields(auto& io) {
    io.byte(kind).int32(rank).boolean(canGainAward).int32(awardRank).byte(times).int32(cdTime);
    io.byte(activeTimes).int32(activeFightValue).int16(todayCount);
  }
};

struct ArenaRankRequest {
  ArenaKind::Kind kind{};
  int listKind = 0;
  void fields(auto& io) { io.byte(kind).byte(listKind); }
};

struct ArenaRank {
  static constexpr int OPPONENT_COUNT = 4;
  struct Entry {
    bool isPlayer = false;  // false: nobody holds this rank, and only `rank` follows
    int rank = 0;
    int64_t userId = 0;
    int level = 0, serverId = 0, totalHp = 0, combat = 0;
    Career career{};
    std::string nick = {};
    LookRecord look = {};
    void fields(auto& io) {
      // The flag comes first because it decides what follows. For an empty place only the rank is
      // read; for a player the rank comes fourth, after the id, level and server. Changing either
      // order would shift every later value in the list.
      io.boolean(isPlayer);
      if (!isPlayer) io.int32(rank);
      else io.number(userId).int16(level).int32(serverId).int32(rank).int32(totalHp).int32(combat).int32(career).text(nick).record(look);
    }
  };
  ArenaKind::Kind kind{};
  std::vector<Entry> entries = {};
  void fields(auto& io) { io.byte(kind).template list<int16_t>(entries); }
};

struct ArenaFightRequest {
  ArenaKind::Kind kind{};
  int64_t userId = 0;
  int rank = 0;
  void fields(auto& io) { io.byte(kind).number(userId).int32(rank); }
};

struct ArenaFight {
  // Zero means a victory here, so this value must not be tested as if it were a success flag.
  enum Sign : int { won = 0, lost = 1 };
  ArenaKind::Kind kind{};
  Sign sign = won;
  int rank = 0, exp = 0, honour = 0;
  void fields(auto& io) { io.byte(kind).byte(sign).int32(rank).int32(exp).int32(honour); }
};

struct ArenaActive {
  // As with the result of a fight, zero is the good outcome.
  enum Result : int { done = 0, refused = 1 };
  ArenaKind::Kind kind{};
  Result result = done;
  void fields(auto& io) { io.byte(kind).byte(result); }
};

// The third argument is what the client sends and the fourth what it receives. Adding time, taking
// the award and speeding up have no answer under their own number.
MESSAGE(ARENA_ACTIVE, 20014, ArenaRequest, ArenaActive)
MESSAGE(ARENA_ADD_TIME, 20015, ArenaRequest, NotSent)
MESSAGE(ARENA_AWARD, 20016, ArenaRequest, NotSent)
MESSAGE(ARENA_FIGHT, 20017, ArenaFightRequest, ArenaFight)
MESSAGE(ARENA_INFO, 20018, ArenaRequest, ArenaInfoRecord)
MESSAGE(ARENA_RANK, 20019, ArenaRankRequest, ArenaRank)
MESSAGE(ARENA_SPEED, 20020, ArenaRequest, NotSent)

namespace CommonMessageAdder {
inline void sendArenaInfo(ArenaKind::Kind kind) { serverSocket().send(MessageType::ARENA_INFO, {kind}); }
inline void sendArenaRank(int listKind, ArenaKind::Kind kind) { serverSocket().send(MessageType::ARENA_RANK, {kind, listKind}); }
// The rank comes before the id here, but after it in the request. Swapped arguments would still
// compile, and the id would be narrowed to an int.
inline void sendFight(int rank, int64_t userId, ArenaKind::Kind kind) {
  serverSocket().send(MessageType::ARENA_FIGHT, {kind, userId, rank});
}
// This request and the two below go through sendPaid, while taking the award is sent directly.
inline void sendActive(ArenaKind::Kind kind) { sendPaid(MessageType::ARENA_ACTIVE, {kind}); }
inline void sendCDSpeedup(ArenaKind::Kind kind) { sendPaid(MessageType::ARENA_SPEED, {kind}); }
inline void sendAddTime(ArenaKind::Kind kind) { sendPaid(MessageType::ARENA_ADD_TIME, {kind}); }
inline void sendAward(ArenaKind::Kind kind) { serverSocket().send(MessageType::ARENA_AWARD, {kind}); }
}  // namespace CommonMessageAdder
