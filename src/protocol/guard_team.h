/*
 * Lets players fill a room seat by seat and then enter the dungeon. The client creates the room
 * and invites a user to a seat, and the invited player answers with the inviter's id, the decision
 * and a seat. Kicking names a seat, quitting names nothing, and both are answered with a TeamSeat.
 * ShTeamInfo holds the members and can be requested.
 */
#pragma once
// The room in which three players gather for the guard dungeon.
#include "protocol/message_type.h"
#include "protocol/special_copies.h"
#include "protocol/team_seats.h"

struct ShTeamInfo {
  std::vector<SeatedPlayer> members;
  void fields(auto& io) { io.template list<uint8_t>(members); }
};

namespace ShResult {
// Apart from done, the numbers are written out and have gaps, such as from 3 to 9, so a new name
// needs its own explicit value.
enum Code : int {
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

MESSAGE(SH_CREATE_TEAM, 20263, NoFields, Unread)
MESSAGE(SH_ENTER_COPY, 20264, NoFields, NotSent)
MESSAGE(SH_INVITE, 20265, SeatOffer, SeatResult)
MESSAGE(SH_INVITE_REPLY, 20266, SeatAnswer, SeatResult)
MESSAGE(SH_INVITE_REQUEST, 20267, NotSent, SeatInvitation)
MESSAGE(SH_KICK_TEAM, 20268, TeamSeat, TeamSeat)
MESSAGE(SH_QUIT_TEAM, 20269, NoFields, TeamSeat)
MESSAGE(SH_TEAM_INFO, 20270, NoFields, ShTeamInfo)

namespace SceneMessageSender {
inline void requestSHTeam() { serverSocket().send(MessageType::SH_CREATE_TEAM); }
inline void sendGetSHTeamInfo() { serverSocket().send(MessageType::SH_TEAM_INFO); }
inline void requestSHInvitation(int64_t userId, int seat) { serverSocket().send(MessageType::SH_INVITE, {userId, seat}); }
inline void sendSHInviteRequest(int64_t inviterId, SeatAnswer::Answer answer, int seat) {
  serverSocket().send(MessageType::SH_INVITE_REPLY, {inviterId, answer, seat});
}
inline void requestSHKick(int seat) { serverSocket().send(MessageType::SH_KICK_TEAM, {seat}); }
inline void sendSHQuitTeam() { serverSocket().send(MessageType::SH_QUIT_TEAM); }
inline void sendSHEnterCopy() { serverSocket().send(MessageType::SH_ENTER_COPY); }
}  // namespace SceneMessageSender
