/*
 * Carries the requests that create, change and leave a team, and the records that keep the
 * client's picture of it current. TeamUpdate brings changes, not the whole team, so the receiver
 * has to merge both of its lists into what it holds. Two message numbers mean different things in
 * each direction. TEAM_QUIT goes out empty when the player leaves and comes in with the id of
 * somebody who left; TEAM_RESPONSE comes in as an invitation and goes out as the answer to it.
 */
#pragma once
// Messages with which players form teams.
#include <string>
#include <vector>

#include "core/career.h"
#include "engine/services/socket.h"
#include "protocol/message_type.h"
#include "protocol/values.h"

struct TeamUpdate {
  struct Member {
    int64_t userId = 0;
    int serverId = 0, maxHP = 0, currentHP = 0, unused1 = 0;
    std::string nick;
    int sex = 0, level = 0;
    Career career{};
    int combat = 0, unused2 = 0, state = 0;
    void fields(auto& io) {
      // The unused fields still have to be passed, at their own widths, or the fields after them
      // would be read from the wrong place.
      io.number(userId).int16(serverId).int32(maxHP).int32(currentHP).int16(unused1).text(nick);
      io.byte(sex).ubyte(level).byte(career).int32(combat).int32(unused2).byte(state);
    }
  };
  int teamId = 0;
  int64_t leaderId = 0;
  std::vector<Member> members;   // new and changed members
  std::vector<int64_t> leftIds;  // members who have left
  void fields(auto& io) { io.int32(teamId).number(leaderId).template list<int32_t>(members).template list<int32_t>(leftIds, EACH_NUMBER); }
};

struct TeamQuit {  // somebody on the map has left a team
  int64_t userId = 0;
  void fields(auto& io) { io.number(userId); }
};

struct TeamNofullInfo {  // teams with free places
  struct Team {
    int serverId = 0;
    int64_t userId = 0;  // the leader's id and name
    std::string nick;
    int playerCount = 0;
    bool isAutoIn = false;  // players join without the leader's approval
    // Here the id comes before the name, in TeamResponse after it; the order of the calls is the
    // wire order.
    void fields(auto& io) { io.int16(serverId).number(userId).text(nick).byte(playerCount).boolean(isAutoIn); }
  };
  std::vector<Team> teams;
  void fields(auto& io) { io.template list<int32_t>(teams); }
};

struct TeamResponse {  // another player invites the player into a team
  int serverId = 0;
  std::string nick;
  int64_t userId = 0;
  int combat = 0;
  void fields(auto& io) { io.int16(serverId).text(nick).number(userId).int32(combat); }
};
struct TeamResponseRequest {
  bool accept = false;
  int64_t userId = 0;
  void fields(auto& io) { io.boolean(accept).number(userId); }
};

// Shared by TEAM_KICK and TEAM_LEADER_CHANGE; the message number alone says which is meant.
struct TeamMemberRequest {
  int64_t userId = 0;
  void fields(auto& io) { io.number(userId); }
};

// Names the invited player by server and nick, where the other requests about a player use the
// user id.
struct TeamInviteRequest {
  int serverId = 0;
  std::string nick;
  bool quick = false;  // one of several invitations to players nearby
  void fields(auto& io) { io.int16(serverId).text(nick).boolean(quick); }
};

MESSAGE(TEAM_CREATE, 20326, NoFields, NotSent)
MESSAGE(TEAM_DISBAND, 20327, NoFields, NotSent)
MESSAGE(TEAM_INVITE, 20328, TeamInviteRequest, NotSent)
MESSAGE(TEAM_KICK, 20329, TeamMemberRequest, NotSent)
MESSAGE(TEAM_LEADER_CHANGE, 20330, TeamMemberRequest, NotSent)
MESSAGE(TEAM_NOFULL_INFO, 20331, NoFields, TeamNofullInfo)
MESSAGE(TEAM_QUIT, 20332, NoFields, TeamQuit)
MESSAGE(TEAM_RESPONSE, 20333, TeamResponseRequest, TeamResponse)
MESSAGE(TEAM_UPDATE, 20334, NotSent, TeamUpdate)

namespace CommonMessageAdder {
inline void sendTeamCreate() { serverSocket().send(MessageType::TEAM_CREATE); }
inline void sendTeamDisband() { serverSocket().send(MessageType::TEAM_DISBAND); }
inline void sendTeamQuit() { serverSocket().send(MessageType::TEAM_QUIT); }
inline void sendTeamNoFullInfo() { serverSocket().send(MessageType::TEAM_NOFULL_INFO); }
// A refusal is sent as well, with accept set to false. userId is the one that came with the
// invitation in TeamResponse.
inline void sendTeamInviteResponse(bool accept, int64_t userId) { serverSocket().send(MessageType::TEAM_RESPONSE, {accept, userId}); }
inline void sendTeamKick(int64_t userId) { serverSocket().send(MessageType::TEAM_KICK, {userId}); }
inline void sendTeamLeaderChange(int64_t userId) { serverSocket().send(MessageType::TEAM_LEADER_CHANGE, {userId}); }
inline void sendInviteTeam(const TeamInviteRequest& invitation) { serverSocket().send(MessageType::TEAM_INVITE, invitation); }
}  // namespace CommonMessageAdder
