/*
 * Describes the records of the three-against-three battle and offers one small function per
 * request. Each record lists its fields in fields(), and the order of the calls there is the order
 * in the message. The MESSAGE lines bind a message type to the record that goes to the server and
 * to the one that comes back, so an answer arrives under the type of its request. The functions
 * fill the request in braces, by position, and hand it to serverSocket() without waiting for the
 * answer.
 */
#pragma once
// Messages of the chaos battle, in which two teams of three players fight each other.

#include "core/career.h"
#include "core/server_time.h"
#include "engine/services/socket.h"
#include "protocol/message_type.h"
#include "protocol/team_seats.h"

// The player's own values stand directly in this record and the list adds one Member for each
// further player. Before the first answer, myPos and duan hold 1 and the other numbers 0.
struct SelfInfo3V3 {
  static constexpr int MIN_COMBAT = 100'000;  // combat power that a player needs to search for opponents
  struct Member {
    int64_t userId = 0;
    int pos = 0;
    std::string nick;
    Career career{};
    LookRecord look;
    int score = 0, duan = 0, combat = 0;
    void fields(auto& io) { io.number(userId).byte(pos).text(nick).byte(career).record(look).int32(score).byte(duan).int32(combat); }
  };
  int myPos = 1, times = 0, score = 0, duan = 1, awardCount = 0;
  std::vector<Member> others = {};
  void fields(auto& io) { io.byte(myPos).byte(times).int32(score).byte(duan).byte(awardCount).template list<uint8_t>(others); }
};

struct Result3V3 {  // answers the start or end of a search for opponents, or the claim of a reward
  // The codes start at 1, so a record that has not been filled holds 0, which is none of them.
  enum Code : int { done = 1, closed = 2, noTries = 3 };
  Code code{};
  void fields(auto& io) { io.byte(code); }
};

namespace InviteRequest3V3 {  // result of answering an invitation
enum Code : int { joined = SeatResult::SUCCESS, refused = 1 };
}
namespace InviteError3V3 {
// Counts up from SUCCESS: declined is SUCCESS + 1 and noTries is SUCCESS + 7. A code inserted in
// the middle would shift the later ones away from the numbers in the message.
enum Code : int { sent = SeatResult::SUCCESS, declined, inTeam, away, tooLow, inCopy, seatTaken, noTries };
}

struct RankInfo3V3Request {
  int page = 1, count = 0;
  void fields(auto& io) { io.byte(page).int16(count); }
};

struct RankInfo3V3 {
  struct Row {
    int rank = 0;
    Career career{};
    std::string name;
    int fight = 0, duan = 0, score = 0;
    int unused = 0;  // sent after the rank, except in the player's own row
    // The fields that both forms of a row share. The rank is not among them, so the caller has to
    // pass it through io first.
    void values(auto& io) { io.byte(career).text(name).int32(fight).byte(duan).int32(score); }
    // The argument is evaluated before the call, which puts rank and unused ahead of the career.
    void fields(auto& io) { values(io.int16(rank).int16(unused)); }
  };
  int totalPage = 0, curPage = 1;
  Row own = {};
  std::vector<Row> rows = {};
  void fields(auto& io) {
    // Handles own.rank by itself instead of calling own.fields(), which would also expect the
    // unused int16 and so shift everything after it by two bytes.
    own.values(io.int16(totalPage).int16(curPage).int16(own.rank));
    io.template list<uint8_t>(rows);
  }
};

struct WarInfo3V3 {
  // A Camp{} is 0 and thus neither side until the message has been read.
  enum Camp : int { blue = 1, red = 2 };
  static constexpr int TOTAL_SCORE = 1600;
  struct Side {
    Camp camp{};
    int score = 0, crystals = 0;
    void fields(auto& io) { io.byte(camp).int32(score).byte(crystals); }
  };
  struct Mate {
    int64_t userId = 0;
    Career career{};
    std::string nick;
    int count = 0;
    ServerTime activeAt{};  // time of the latest activity, after which the player cannot be reported for a while
    int score = 0, duan = 0, level = 0;
    void fields(auto& io) { io.number(userId).byte(career).text(nick).int32(count).int32(activeAt).int32(score).byte(duan).int16(level); }
  };
  Camp myCamp{};
  ServerTime endTime{};
  // Each side names its camp, so it can be matched with myCamp without relying on the order of the
  // list.
  std::vector<Side> sides = {};
  std::vector<Mate> mates = {};
  void fields(auto& io) { io.byte(myCamp).int32(endTime).template list<uint8_t>(sides).template list<uint8_t>(mates); }
};

struct Report3V3Request {
  int64_t userId = 0;
  void fields(auto& io) { io.number(userId); }
};

struct ResultInfo3V3 {
  static constexpr int SCORE_PER_WIN = 100;
  bool sign = false;  // the player has won
  bool type = false;  // the player entered the battle with the full score of the division
  int exp = 0, shengwang = 0, duan = 0, score = 0;
  void fields(auto& io) { io.flag(sign).flag(type).int32(exp).int32(shengwang).byte(duan).int32(score); }
};

// The first record goes to the server, the second comes from it. NotSent marks a direction that is
// not used, NoFields a message without content.
MESSAGE(BEGIN_MATCH_3V3, 20393, NoFields, Result3V3)
MESSAGE(INVITE_ERROR_3V3, 20394, NotSent, SeatResult)
MESSAGE(INVITE_FRIEND_3V3, 20395, SeatOffer, SeatInvitation)
MESSAGE(INVITE_REQUEST_3V3, 20396, SeatAnswer, SeatResult)
MESSAGE(KICK_MEMBER_3V3, 20397, TeamSeat, TeamSeat)
MESSAGE(QUIT_MATCH_3V3, 20398, NoFields, Result3V3)
MESSAGE(QUIT_TEAM_3V3, 20399, NoFields, TeamSeat)
MESSAGE(RANK_AWARD_3V3, 20400, NoFields, Result3V3)
MESSAGE(RANK_INFO_3V3, 20401, RankInfo3V3Request, RankInfo3V3)
MESSAGE(REPORT_3V3, 20402, Report3V3Request, Unread)
MESSAGE(RESULT_INFO_3V3, 20403, NotSent, ResultInfo3V3)
MESSAGE(SELF_INFO_3V3, 20404, NoFields, SelfInfo3V3)
MESSAGE(WAR_INFO_3V3, 20405, NoFields, WarInfo3V3)

namespace CommonMessageAdder {
inline void sendGetPlayerInfo3V3() { serverSocket().send(MessageType::SELF_INFO_3V3); }
}  // namespace CommonMessageAdder

namespace SceneMessageSender {
inline void sendKickMember3V3(int seat) { serverSocket().send(MessageType::KICK_MEMBER_3V3, {seat}); }
inline void sendQuitTeam3V3() { serverSocket().send(MessageType::QUIT_TEAM_3V3); }
inline void sendInviteFriend3V3(int64_t userId, int seat) { serverSocket().send(MessageType::INVITE_FRIEND_3V3, {userId, seat}); }
// The values fill SeatAnswer by position, so a change to the order of its members must be repeated
// here.
inline void sendInviteRequest3V3(int64_t inviterId, SeatAnswer::Answer answer, int seat) {
  serverSocket().send(MessageType::INVITE_REQUEST_3V3, {inviterId, answer, seat});
}
inline void sendBeginMatch3V3() { serverSocket().send(MessageType::BEGIN_MATCH_3V3); }
inline void sendQuitMatch3V3() { serverSocket().send(MessageType::QUIT_MATCH_3V3); }
inline void sendReport3v3(int64_t userId) { serverSocket().send(MessageType::REPORT_3V3, {userId}); }
inline void sendGet3V3RankInfo(int page, int count) { serverSocket().send(MessageType::RANK_INFO_3V3, {page, count}); }
inline void sendGetAward3V3() { serverSocket().send(MessageType::RANK_AWARD_3V3); }
inline void sendGetCopyInfo3V3() { serverSocket().send(MessageType::WAR_INFO_3V3); }
}  // namespace SceneMessageSender
