#include "sandbox/chat/talk.h"

#include "data/static/people/channel_type.h"
#include "sandbox/world.h"

namespace sandbox {

constexpr int SPEAKER_PRICE = 3;  // gold

Talk::Talk(World& theWorld) : Topic(theWorld) {
  on<ChatRequest>(MessageType::CHAT, [this](Player& player, auto& request) {
    if (request.message.empty() || request.message.size() > 600) return world.complain(player, "says nothing, or far too much");
    if (request.paid && !world.pay(player, {gold(SPEAKER_PRICE)})) return;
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
  if (channel == ChannelType::NEARLY) return world.tell(player, MessageType::CHAT, line, &player);
  for (auto& [id, other] : world.players)
    if (other.get() != &player && (to == 0 || to == id)) other->send(MessageType::CHAT, line);
}

}  // namespace sandbox
