#pragma once
// Teams of players.
#include <string>

#include "engine/socket.h"
#include "protocol/message_type.h"

struct TeamInviteRequest {
  int serverId = 0;
  std::string nick;
  bool quick = false;                                       // to whoever is near
  void fields(auto& io) { io.int16(serverId).text(nick).boolean(quick); }
};

namespace CommonMessageAdder {
inline void sendInviteTeam(const TeamInviteRequest& invitation) { serverSocket().send(MessageType::TEAM_INVITE, invitation); }
}
