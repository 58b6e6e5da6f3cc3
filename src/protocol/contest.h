#pragma once
// The cross-server contest: everybody against everybody, with a few lives each.

#include "core/career.h"
#include "engine/services/socket.h"
#include "protocol/message_type.h"
#include "protocol/paid_request.h"
#include "protocol/values.h"

struct StarcraftRankRequest {
  int page = 1;
  void fields(auto& io) { io.ubyte(page); }
};

struct StarcraftRankInfo {
  int rank = 0;
  int64_t userId = 0;
  int serverId = 0, level = 0;
  Career career{};
  int score = 0, fight = 0;
  std::string nick;
  void fields(auto& io) { io.ubyte(rank).number(userId).int16(serverId).int16(level).byte(career).int32(score).int32(fight).text(nick); }
};

struct StarcraftRankPage {
  static constexpr int ROWS = 7, LAST_RANK = 60;
  int progress = 0;  // day of the week, 1 = Monday; Monday to Thursday are the first stage, then each day is a stage
  int rank = 0, score = 0, totalPage = 0;
  std::vector<StarcraftRankInfo> rows = {};
  void fields(auto& io) { io.byte(progress).ubyte(rank).int32(score).ubyte(totalPage).template list<uint8_t>(rows); }
};

struct StarcraftMatching {
  enum State : int { searching = 1, tooSoon, notQualified, closed, inCopy, roundOver };
  State state{};
  int seconds = 0;  // until the player may search again
  void fields(auto& io) { io.byte(state).int16(seconds); }
};

struct StarcraftReadyzoneTime {
  int seconds = 0;
  void fields(auto& io) { io.int16(seconds); }
};

struct StarcraftItemInfo {
  enum State : int { away = 0, present = 1 };
  int64_t userId = 0;
  int revival = 0;  // revivals left; below 0, the player is out
  State state = present;
  int score = 0, serverId = 0;
  std::string nick;
  void fields(auto& io) { io.number(userId).byte(revival).byte(state).int32(score).int16(serverId).text(nick); }
};

struct StarcraftInfoRecord {
  int seconds = 0;
  std::vector<StarcraftItemInfo> players = {};  // all players, or only the one whose data has changed
  void fields(auto& io) { io.int16(seconds).template list<uint8_t>(players); }
};

MESSAGE(STARCRAFT_INFO, 20293, NoFields, StarcraftInfoRecord)
MESSAGE(STARCRAFT_MATCHING, 20294, NoFields, StarcraftMatching)
MESSAGE(STARCRAFT_QUIT_MATCH, 20295, NoFields, NotSent)
MESSAGE(STARCRAFT_RANK_INFO, 20296, StarcraftRankRequest, StarcraftRankPage)
MESSAGE(STARCRAFT_READYZONE_TIME, 20297, NoFields, StarcraftReadyzoneTime)

namespace CommonMessageAdder {
inline void getRankInfo(int page) { serverSocket().send(MessageType::STARCRAFT_RANK_INFO, {page}); }
// Sends nothing while an answer is awaited. Otherwise the answer to a second request could reopen a search that the player has cancelled.
inline void sendMatching() { sendPaid(MessageType::STARCRAFT_MATCHING); }
inline void sendQuitMatch() { serverSocket().send(MessageType::STARCRAFT_QUIT_MATCH); }
inline void sendReadZoneTime() { serverSocket().send(MessageType::STARCRAFT_READYZONE_TIME); }
}  // namespace CommonMessageAdder
