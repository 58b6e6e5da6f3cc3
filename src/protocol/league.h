#pragma once
// Guilds.

#include "engine/services/socket.h"
#include "protocol/message_type.h"

struct LeagueRequest {  // to join one
  int64_t guildId = 0;
  void fields(auto& io) { io.number(guildId); }
};
