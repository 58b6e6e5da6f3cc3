#pragma once
// The room in which three players gather for the guard copy. Seats count from 1; the first is the captain's.
#include "protocol/copy_kinds.h"

struct SeatedPlayer {
  int64_t userId = 0;
  int pos = 0, career = 0, combat = 0;
  std::string nick;
  LookRecord look;
  void fields(auto& io) { io.number(userId).byte(pos).byte(career).int32(combat).text(nick).record(look); }
};

struct ShTeamInfo {
  std::vector<SeatedPlayer> members;
  void fields(auto& io) { io.template list<uint8_t>(members); }
};

struct ShSeat {  // SH_QUIT_TEAM, and SH_KICK_TEAM in both ways
  int seat = 0;
  void fields(auto& io) { io.byte(seat); }
};

struct ShResult {  // SH_INVITE and SH_INVITE_REPLY
  enum Code : int {
    done = 0,
    away = 2,
    inTeam = 3,
    refused = 9,
    seatTaken = 12,
    noEntryLeft = 13,
    inCopy = 14,
    roomGone = 15,
    roomFull = 16
  };
  int result = done, seat = 0;
  void fields(auto& io) { io.byte(result).byte(seat); }
};

struct ShInvitation {  // SH_INVITE_REQUEST
  int64_t inviterId = 0;
  int seat = 0;
  std::string name;
  void fields(auto& io) { io.number(inviterId).byte(seat).text(name); }
};

struct ShInviteFriendRequest {
  int64_t userId = 0;
  int seat = 0;
  void fields(auto& io) { io.number(userId).byte(seat); }
};

struct ShInviteReplyRequest {
  enum Answer : int { accepts = 1, refuses = 2 };
  int64_t inviterId = 0;
  int answer = accepts, seat = 0;
  void fields(auto& io) { io.number(inviterId).byte(answer).byte(seat); }
};

namespace SceneMessageSender {
inline void sendCreateSHTeam() { serverSocket().send(MessageType::SH_CREATE_TEAM); }
inline void sendGetSHTeamInfo() { serverSocket().send(MessageType::SH_TEAM_INFO); }
inline void sendSHInvite(int64_t userId, int seat) { serverSocket().send(MessageType::SH_INVITE, ShInviteFriendRequest{userId, seat}); }
inline void sendSHInviteRequest(int64_t inviterId, int answer, int seat) {
  serverSocket().send(MessageType::SH_INVITE_REPLY, ShInviteReplyRequest{inviterId, answer, seat});
}
inline void sendSHKick(int seat) { serverSocket().send(MessageType::SH_KICK_TEAM, ShSeat{seat}); }
inline void sendSHQuitTeam() { serverSocket().send(MessageType::SH_QUIT_TEAM); }
inline void sendSHEnterCopy() { serverSocket().send(MessageType::SH_ENTER_COPY); }
}  // namespace SceneMessageSender
