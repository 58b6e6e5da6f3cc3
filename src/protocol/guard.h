/*
 * Covers two stages of the guard dungeon. In the room, players are invited to a seat, answer, are
 * kicked or leave, and GuardRoomInfo lists who is there. In the dungeon, the client sends call and
 * update requests for a kind of guard, and the server reports the called kinds, their stars, the
 * fairy's health and the scores. The senders return nothing, so an outcome is known only when a
 * message from the server arrives.
 */
#pragma once
// Messages of the guard dungeon, and of the room in which three players gather for it.
#include "protocol/copies.h"
#include "protocol/guard_kind.h"
#include "protocol/message_type.h"
#include "protocol/team_seats.h"

struct GuardRoomInfo {
  std::vector<SeatedPlayer> members;
  void fields(auto& io) { io.template list<uint8_t>(members); }
};

namespace GuardRoomResult {
enum Code : int {
  // This value is taken from the seat messages, so the two stay equal. The others are fixed
  // numbers with gaps, which a new name must not shift.
  done = SeatResult::SUCCESS,
  away = 2,
  inTeam = 3,
  refused = 9,
  seatTaken = 12,
  noEntryLeft = 13,
  inCopy = 14,
  roomGone = 15,
  roomFull = 16
};
}

struct GuardCopyInfo {  // the fairy's health, and the team
  static constexpr int WAVE_COUNT = 50;
  struct Member {
    Career career{};
    int level = 0, score = 0;
    std::string nick;
    void fields(auto& io) { io.byte(career).ubyte(level).int16(score).text(nick); }
  };
  int hp = 0;  // percent
  std::vector<Member> members;
  int totalScore = 0;
  void fields(auto& io) { io.int16(hp).template list<uint8_t>(members).int32(totalScore); }
};

struct GuardStars {  // the stars of each kind of guard
  struct Star {
    GuardKind::Kind kind{};
    int star = 0;
    void fields(auto& io) { io.byte(kind).byte(star); }
  };
  std::vector<Star> stars;
  void fields(auto& io) { io.template list<int32_t>(stars); }
};

struct CalledGuards {  // the kinds of guards that the team has called
  static constexpr int MAX_CALLS = 5;
  std::vector<GuardKind::Kind> kinds;
  void fields(auto& io) {
    // A kind is an enumeration without a fields method, so the lambda transfers its number as a
    // byte. Nothing here merges equal kinds, so one can be listed several times.
    io.template list<uint8_t>(kinds, [](auto& each, GuardKind::Kind& kind) { each.byte(kind); });
  }
};

struct CopyTeamMatch {
  // The default is 0, which is failed. The fixed underlying type lets the result hold other
  // numbers too, such as 1, and these match neither name.
  enum Result : int { failed = 0, waiting = 2 };
  Result result{};
  void fields(auto& io) { io.byte(result); }
};

MESSAGE(COPY_NPCCALL, 20083, CopyChoiceRequest, NotSent)
MESSAGE(COPY_NPCCALLEDLIST, 20084, NotSent, CalledGuards)
MESSAGE(COPY_NPCCALLLIST, 20085, NotSent, GuardStars)
MESSAGE(COPY_NPCHPUPDATE, 20086, NoFields, GuardCopyInfo)
MESSAGE(COPY_NPCUPDATE, 20087, CopyChoiceRequest, NotSent)
MESSAGE(COPY_TEAM_MATCH, 20091, CopyRequest, CopyTeamMatch)
MESSAGE(COPY_TEAM_QUIT, 20092, NoFields, NotSent)
MESSAGE(SH_CREATE_TEAM, 20263, NoFields, Unread)
MESSAGE(SH_ENTER_COPY, 20264, NoFields, NotSent)
MESSAGE(SH_INVITE, 20265, SeatOffer, SeatResult)
MESSAGE(SH_INVITE_REPLY, 20266, SeatAnswer, SeatResult)
MESSAGE(SH_INVITE_REQUEST, 20267, NotSent, SeatInvitation)
MESSAGE(SH_KICK_TEAM, 20268, TeamSeat, TeamSeat)
MESSAGE(SH_QUIT_TEAM, 20269, NoFields, TeamSeat)
MESSAGE(SH_TEAM_INFO, 20270, NoFields, GuardRoomInfo)

namespace SceneMessageSender {
inline void requestSHTeam() { serverSocket().send(MessageType::SH_CREATE_TEAM); }
inline void sendGetSHTeamInfo() { serverSocket().send(MessageType::SH_TEAM_INFO); }
inline void requestSHInvitation(int64_t userId, int seat) { serverSocket().send(MessageType::SH_INVITE, {userId, seat}); }
inline void sendSHInviteRequest(int64_t inviterId, SeatAnswer::Answer answer, int seat) {
  serverSocket().send(MessageType::SH_INVITE_REPLY, {inviterId, answer, seat});
}
// Names the seat and not the player, and the answer is a TeamSeat as well.
inline void requestSHKick(int seat) { serverSocket().send(MessageType::SH_KICK_TEAM, {seat}); }
inline void sendSHQuitTeam() { serverSocket().send(MessageType::SH_QUIT_TEAM); }
inline void sendSHEnterCopy() { serverSocket().send(MessageType::SH_ENTER_COPY); }
inline void sendCopyNpcHp() { serverSocket().send(MessageType::COPY_NPCHPUPDATE); }
// The kind goes out as given, without a check, so none would be sent too.
inline void sendCopyNpcCall(GuardKind::Kind kind) { serverSocket().send(MessageType::COPY_NPCCALL, {kind}); }
inline void sendCopyNpcUpdate(GuardKind::Kind kind) { serverSocket().send(MessageType::COPY_NPCUPDATE, {kind}); }
inline void sendTeamMatch(int copyId) { serverSocket().send(MessageType::COPY_TEAM_MATCH, {copyId}); }
inline void sendTeamQuit() { serverSocket().send(MessageType::COPY_TEAM_QUIT); }
}  // namespace SceneMessageSender
