#pragma once
#include <string>

#include "engine/services/socket.h"
#include "protocol/guild_job.h"
#include "protocol/message_type.h"
#include "protocol/values.h"

struct ChatRequest {
  static constexpr int SPEAKER_GOLD_PRICE = 3;
  // Whether other players read all lines of a player with these levels. If not, they read only those that cost gold.
  static constexpr bool isReadByOthers(int level, int vipLevel) {
    constexpr int MIN_LEVEL = 50, MIN_VIP_LEVEL = 3;
    return level >= MIN_LEVEL || vipLevel >= MIN_VIP_LEVEL;
  }

  int channel = 0;
  bool paid = false;  // only for the loudspeaker channel: pays with gold instead of a free use or an item
  std::string nick;   // nick and userId are the receiver's in private chat, otherwise the sender's
  int64_t userId = 0;
  std::string message;
  void fields(auto& io) { io.byte(channel).boolean(paid).text(nick).number(userId).text(message); }
};

struct Chat {
  int serverId = 0, currentServerId = 0;
  int channel = 0, vipLevel = 0, gm = 0;
  std::string nick;
  int64_t userId = 0, toUserId = 0;
  int sex = 0;
  GuildJob::Job guildJob = GuildJob::member;
  std::string message;
  void fields(auto& io) {
    io.int16(serverId).int16(currentServerId).byte(channel).byte(vipLevel).byte(gm).text(nick);
    io.number(userId).number(toUserId).int32(sex).byte(guildJob).text(message);
  }
};

MESSAGE(CHAT, 20413, ChatRequest, Chat)

namespace CommonMessageAdder {
inline void chatSend(int channel, const std::string& message, const std::string& nick = {}, int64_t userId = 0, bool paid = false) {
  serverSocket().send(MessageType::CHAT, {channel, paid, nick, userId, message});
}
}  // namespace CommonMessageAdder
