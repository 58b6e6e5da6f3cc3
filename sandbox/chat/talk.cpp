/*
 * Checks chat requests, delivers lines to those who can hear them, and sends notices. A request
 * goes from onChat() through any payment to say(), which filters the listeners with canHear();
 * after that SmallTalk may reply. Private lines to humans are also stored until the listener
 * writes back, and a login repeats them. Delayed notices are counted by hero and code, so that a
 * quick series of reports ends in one notice.
 */
#include "sandbox/chat/talk.h"

#include "data/static/goods/goods_template.h"
#include "data/static/people/channel_type.h"
#include "protocol/system.h"
#include "sandbox/bots/bots.h"
#include "sandbox/chat/small_talk.h"
#include "sandbox/map/sight.h"
#include "sandbox/world.h"

namespace sandbox {

// Bytes, not characters: a common Chinese character takes three in UTF-8, which leaves room for
// about 200.
constexpr size_t MAX_LINE_BYTES = 600;

bool isRare(int templateId) {
  constexpr int MIN_RARE_QUALITY = 4;
  auto* row = allTemplates::goodsTemplateList->getTemplate(templateId);
  // An item without a table row counts as not rare.
  return row && row->quality >= MIN_RARE_QUALITY;
}

std::vector<PlayerNotice::Goods> rareOf(const Goods& goods) {
  std::vector<PlayerNotice::Goods> rare;
  for (auto& entry : goods)
    if (isRare(entry.goodsTemplateId)) rare.push_back({entry.goodsTemplateId, entry.count});
  return rare;
}

Talk::Talk(World& theWorld) : Feature(theWorld) { on(MessageType::CHAT, &Talk::onChat); }

void Talk::onChat(Player& player, const ChatRequest& request) {
  using namespace ChannelType;
  if (request.message.empty() || request.message.size() > MAX_LINE_BYTES)
    return world.reportInvalidRequest(player, "says nothing, or far too much");
  // A list of what players may use, so a channel missing here is refused. canHear() would let
  // everybody hear an unknown one.
  if (!std::set<int>{WORLD, CLUB, TEAM, NEARLY, SPEAKER, PRIVATE}.contains(request.channel))
    return world.reportInvalidRequest(player, "talks on a channel of the server");
  // Payment comes last among the checks that concern a loudspeaker line, so a refused line costs
  // nothing.
  if (request.channel == SPEAKER && !payForSpeaker(player, request.paid)) return;
  int64_t to = request.channel == PRIVATE ? request.userId : 0;
  if (to && !world.player(to) && !world.bots.find(to)) return world.refuse(player, "对方刚刚离线，没有收到这句话");
  // Comes before the reply, because a private line clears what its listener had said to the
  // player. The bot's later answer is then stored as a new line.
  say(player, request.channel, request.message, to);
  world.feature<SmallTalk>().answer(player, request.channel, request.message, to);
}

bool Talk::payForSpeaker(Player& player, bool withGold) {
  if (withGold) return world.pay(player, {gold(ChatRequest::SPEAKER_GOLD_PRICE)});
  // Tried before the item is taken, so free messages are used up first. The first test is needed
  // because calling an empty std::function throws.
  if (useFreeSpeaker && useFreeSpeaker(player)) return true;
  return world.pay(player, {{CategoryType::speakerId, 1}});
}

void Talk::say(const Player& player, int channel, const std::string& words, int64_t to) { say(player.hero, channel, words, to); }

// Sends the line to everybody who hears the channel, except for the speaker, whose client already shows the line.
void Talk::say(const Hero& hero, int channel, const std::string& words, int64_t to) {
  // Stored whether or not the listener is online: a bot's delayed reply may come after the player
  // has left.
  if (channel == ChannelType::PRIVATE) keepUntilAnswered(hero, words, to);
  world.sendToAll(MessageType::CHAT, describe(hero, channel, words, to),
                  [&](auto& listener) { return listener.id != hero.id && canHear(listener, hero, channel, to); });
}

Chat Talk::describe(const Hero& hero, int channel, const std::string& words, int64_t to) {
  Chat line;
  line.serverId = hero.server;
  line.currentServerId = hero.server;
  line.channel = channel;
  line.vipLevel = hero.vipLevel();
  line.nick = hero.name;
  line.userId = hero.id;
  line.toUserId = to;
  line.sex = hero.isMale() ? 1 : 2;
  line.guildJob = world.sight.figure(hero).guildJob;
  line.message = words;
  return line;
}

void Talk::keepUntilAnswered(const Hero& speaker, const std::string& words, int64_t listenerId) {
  constexpr size_t MAX_KEPT_LINES = 30;
  bool isToHuman = listenerId > 0 && listenerId < FIRST_BOT_ID;
  // Writing to someone answers all lines from that person. This happens before the return below
  // because lines from bots are answered in this way too.
  if (!speaker.isBot()) std::erase_if(unanswered_[speaker.id], [&](auto& line) { return line.speakerId == listenerId; });
  if (!isToHuman) return;
  auto& lines = unanswered_[listenerId];
  lines.push_back({speaker.id, world.now(), words});
  // One line is added per call, so removing the oldest one is enough to keep the limit.
  if (lines.size() > MAX_KEPT_LINES) lines.erase(lines.begin());
}

void Talk::repeatUnanswered(Player& player) {
  constexpr int READING_SECONDS = 5 * 60;  // a player who has gone on playing for this long has read the line
  auto& lines = unanswered_[player.id];
  // If a line was sent at second 1000, a hero last seen at 1400 has read it, but one last seen at
  // 1200 has not. For a line sent after the hero left, the difference is negative and the line
  // stays.
  std::erase_if(lines, [&](auto& line) { return player.hero.seenAt - line.sentAt > READING_SECONDS; });
  if (player.session->remembersChat) return;
  for (auto& line : lines) {
    // The reading time starts again with this delivery, so a player who leaves soon gets the line
    // once more at the next login.
    line.sentAt = world.now();
    if (auto* speaker = world.hero(line.speakerId))
      player.send(MessageType::CHAT, describe(*speaker, ChannelType::PRIVATE, line.words, player.id));
  }
}

bool Talk::canHear(const Player& listener, const Hero& speaker, int channel, int64_t to) {
  auto isInSame = [&](auto group) {
    auto speakerGroup = world.sight.figure(speaker).*group;
    // Group 0 means none. Without this test, all players without a guild or team would hear each
    // other.
    return speakerGroup != 0 && speakerGroup == world.sight.figure(listener.hero).*group;
  };
  switch (channel) {
    case ChannelType::PRIVATE: return listener.id == to;
    case ChannelType::CLUB: return isInSame(&FigureRecord::guildId);
    case ChannelType::TEAM: return isInSame(&FigureRecord::teamId);
    case ChannelType::NEARLY: {
      auto* speakingPlayer = world.player(speaker.id);
      // The speaker must be present as a player in the same zone; a bot that is on no map is not
      // heard here.
      return speakingPlayer && speakingPlayer->zone == listener.zone && isInView(speakingPlayer->place, listener.place);
    }
  }
  // World and loudspeaker lines reach everybody, and so would a new channel that has no case
  // above.
  return true;
}

void Talk::announce(const PlayerNotice& notice, int64_t guildId) {
  world.sendToAll(MessageType::PLAYER_NOTICE, notice,
                  [&](auto& listener) { return guildId == 0 || world.sight.figure(listener.hero).guildId == guildId; });
}

void Talk::announceLater(const Hero& hero, PlayerNotice notice) {
  constexpr int64_t ANNOUNCEMENT_DELAY_MS = 30'000;  // a later report of the same kind within this time replaces the earlier one
  notice.name = hero.name;
  notice.player = world.sight.link(hero);
  std::pair key{hero.id, notice.code};
  ++reportCounts_[key];
  int count = reportCounts_[key];
  bool isBot = hero.isBot();
  world.runAfter(ANNOUNCEMENT_DELAY_MS, [=, this] {
    // A later report has raised the count, and its own timer will send the notice. With reports at
    // seconds 0 and 10, the timer at 30 finds 2 instead of 1 and stops, and the one at 40 sends.
    // Reports that keep coming within the delay therefore postpone the notice.
    if (reportCounts_[key] != count) return;
    // Equal delays make the latest report's timer the last to run, so no older timer can meet a
    // count that starts again at 1.
    reportCounts_.erase(key);
    // News about bots spares players in a dungeon, because it would run across their fight.
    world.sendToAll(MessageType::PLAYER_NOTICE, notice,
                    [&](auto& listener) { return !isBot || !listener.zone || !listener.zone->isInstance; });
  });
}

void Talk::announceRareGain(const Hero& hero, NoticeCode::Code code, const Goods& goods) {
  auto rare = rareOf(goods);
  // The single item fields take the first rare item in the order of the goods, while the list
  // holds them all.
  if (!rare.empty()) announceLater(hero, {.code = code, .templateId = rare[0].templateId, .count = rare[0].count, .goods = rare});
}

}  // namespace sandbox
