#include "sandbox/chat/talk.h"

#include "data/static/goods/goods_template.h"
#include "data/static/people/channel_type.h"
#include "protocol/system.h"
#include "sandbox/bots/bots.h"
#include "sandbox/chat/small_talk.h"
#include "sandbox/map/sight.h"
#include "sandbox/world.h"

namespace sandbox {

constexpr int SPEAKER_PRICE = 3;      // gold for a line on the speaker channel
constexpr size_t LONGEST_LINE = 600;  // bytes

bool isRare(int goodsId) {
  constexpr int RARE = 4;  // the lowest quality that counts as rare
  auto* row = allTemplates::goodsTemplateList->getTemplate(goodsId);
  return row && row->quality >= RARE;
}

std::vector<PlayerNotice::Goods> rareOf(const Goods& goods) {
  std::vector<PlayerNotice::Goods> rare;
  for (auto& entry : goods)
    if (isRare(entry.goodsTemplateId)) rare.push_back({entry.goodsTemplateId, entry.count});
  return rare;
}

Talk::Talk(World& theWorld) : Topic(theWorld) { on(MessageType::CHAT, &Talk::chat); }

void Talk::chat(Player& player, const ChatRequest& request) {
  using namespace ChannelType;
  if (request.message.empty() || request.message.size() > LONGEST_LINE) return world.complain(player, "says nothing, or far too much");
  if (!std::set<int>{WORLD, CLUB, TEAM, NEARLY, SPEAKER, PRIVATE}.contains(request.channel))
    return world.complain(player, "talks on a channel of the server");
  if (request.channel == SPEAKER && !paySpeaker(player, request.paid)) return;
  int64_t to = request.channel == PRIVATE ? request.userId : 0;
  if (to && !world.player(to) && !world.bots.find(to)) return world.refuse(player, "对方刚刚离线，没有收到这句话");
  say(player, request.channel, request.message, to);
  world.topic<SmallTalk>().answer(player, request.channel, request.message, to);
}

bool Talk::paySpeaker(Player& player, bool withGold) {
  if (withGold) return world.pay(player, {gold(SPEAKER_PRICE)});
  return (takeFreeSpeaker && takeFreeSpeaker(player)) || world.pay(player, {{CategoryType::speakerId, 1}});
}

void Talk::say(const Player& player, int channel, const std::string& words, int64_t to) { say(player.hero, channel, words, to); }

// Sends the line to everybody who hears the channel, except for the speaker, whose client already shows the line.
void Talk::say(const Hero& hero, int channel, const std::string& words, int64_t to) {
  Chat line;
  line.serverId = line.currentServerId = hero.server;
  line.channel = channel;
  line.vipLevel = hero.vipLevel();
  line.nick = hero.name;
  line.userId = hero.id;
  line.toUserId = to;
  line.sex = hero.sex() ? 1 : 2;
  line.guildJob = world.sight.figure(hero).guildJob;
  line.message = words;
  world.tellAll(MessageType::CHAT, line, [&](auto& listener) { return listener.id != hero.id && hears(listener, hero, channel, to); });
}

bool Talk::hears(const Player& listener, const Hero& speaker, int channel, int64_t to) {
  auto shares = [&](auto group) {
    auto own = world.sight.figure(speaker).*group;
    return own != 0 && own == world.sight.figure(listener.hero).*group;
  };
  switch (channel) {
    case ChannelType::PRIVATE: return listener.id == to;
    case ChannelType::CLUB: return shares(&FigureRecord::guildId);
    case ChannelType::TEAM: return shares(&FigureRecord::teamId);
    case ChannelType::NEARLY: {
      auto* near = world.player(speaker.id);
      return near && near->field == listener.field && inReach(near->place, listener.place);
    }
  }
  return true;
}

void Talk::announce(const PlayerNotice& notice, int64_t guildId) {
  world.tellAll(MessageType::PLAYER_NOTICE, notice,
                [&](auto& listener) { return guildId == 0 || world.sight.figure(listener.hero).guildId == guildId; });
}

void Talk::report(const Hero& hero, PlayerNotice deed) {
  constexpr int64_t IN_A_ROW = 30'000;  // ms; a later report of the same kind within this time replaces the earlier one
  deed.name = hero.name;
  deed.player = world.sight.link(hero);
  std::pair which{hero.id, deed.code};
  world.after(IN_A_ROW, [=, this, count = ++unreported_[which]] {
    if (unreported_[which] != count) return;
    unreported_.erase(which);
    announce(deed);
  });
}

void Talk::reportGain(const Hero& hero, int code, const Goods& goods) {
  auto rare = rareOf(goods);
  if (!rare.empty()) report(hero, {.code = code, .templateId = rare[0].templateId, .count = rare[0].count, .goods = rare});
}

}  // namespace sandbox
