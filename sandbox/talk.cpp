/*
 * Checks what players say, takes the price of paid lines, and passes the words on to those who
 * should read them. The constructor registers the handler for chat requests, which ends in say().
 * A direct call of say() skips the length check and the price.
 */
#include "sandbox/talk.h"

#include "data/static/people/channel_type.h"
#include "sandbox/world.h"

namespace sandbox {

constexpr int SPEAKER_PRICE = 3;  // gold

Talk::Talk(World& world) : world_(world) {
  world.requests.on<ChatRequest>(MessageType::CHAT, [this](Player& player, auto& request) {
    // size() counts bytes, so Chinese text in UTF-8 reaches the limit after about 200 characters.
    if (request.message.empty() || request.message.size() > 600) return world_.complain(player, "says nothing, or far too much");
    if (request.paid) {
      if (player.hero.gold < SPEAKER_PRICE) return world_.complain(player, "talks on credit");
      world_.growth.pay(player, -SPEAKER_PRICE, 0);
    }
    say(player, request.channel, request.message, request.channel == ChannelType::PRIVATE ? request.userId : 0);
  });
}

// The speaker has shown its own line already. Nobody here has a guild or a team.
void Talk::say(const Player& player, int channel, const std::string& words, int64_t to) {
  if (channel == ChannelType::CLUB || channel == ChannelType::TEAM) return;
  Chat line;
  line.serverId = line.currentServerId = player.hero.server;
  line.channel = channel;
  line.nick = player.hero.name;
  line.userId = player.id;
  line.toUserId = to;
  line.sex = player.hero.sex() ? 1 : 2;
  line.message = words;
  if (channel == ChannelType::NEARLY) return world_.tell(player, MessageType::CHAT, line, &player);
  // A private line to somebody who is not in world_.players reaches nobody.
  for (auto& [id, other] : world_.players)
    if (other.get() != &player && (to == 0 || to == id)) other->send(MessageType::CHAT, line);
}

}  // namespace sandbox
