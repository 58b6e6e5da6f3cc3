#include "sandbox/chat/small_talk.h"

#include "data/static/people/channel_type.h"
#include "sandbox/bots/bots.h"
#include "sandbox/chat/talk.h"
#include "sandbox/invite/invite_code.h"
#include "sandbox/team/teams.h"
#include "sandbox/world.h"

namespace sandbox {

constexpr int64_t TYPING = 1500, QUIET = 20'000;  // ms that a bot needs for typing, and ms between two public answers
constexpr const char* PRIVATE_ANSWERS[] = {"在呢，刚打完一只怪#01", "想一起玩就跟我说“组队”。", "哈哈，说得对#05", "今天的日常做完了吗？",
                                           "跟我说“求婚”或“结义”，我可是会当真的。"};
constexpr const char* PUBLIC_ANSWERS[] = {"你好呀#01", "路过，顶一下。", "欢迎加我好友！", "说得好#05"};

void SmallTalk::answer(const Player& player, int channel, const std::string& words, int64_t to) {
  if (world.bots.find(to)) answerInPrivate(player, to, words);
  else if (channel == ChannelType::WORLD || channel == ChannelType::SPEAKER) answerInPublic(player);
  else if (channel == ChannelType::CLUB && answerInGuild) answerInGuild(player, words);
}

void SmallTalk::whisper(int64_t botId, int64_t to, const std::string& words) {
  world.after(TYPING, [=, this] { world.talk.say(*world.hero(botId), ChannelType::PRIVATE, words, to); });
}

void SmallTalk::answerInPrivate(const Player& player, int64_t botId, const std::string& words) {
  // `cues` work only on the trial server. Elsewhere, a free wedding or oath with a bot would be worth more than any prize.
  bool onTrial = player.hero.onTrial();
  for (auto& [word, act] : cues)
    if (onTrial && words.find(word) != words.npos) return whisper(botId, player.id, act(*world.hero(botId), player));
  if (words.find("组队") != words.npos) {
    bool invited = world.topic<Teams>().invite(botId, player.id);
    whisper(botId, player.id, invited ? "好啊，邀请发给你了！" : "现在不方便组队，下次吧。");
  } else if (words.find("邀请码") != words.npos) {
    whisper(botId, player.id, "我的邀请码是" + inviteCodeOf(botId));
  } else {
    size_t known = std::size(PRIVATE_ANSWERS) - (onTrial ? 0 : 1);  // the final entry mentions the words that make a bot act
    whisper(botId, player.id, PRIVATE_ANSWERS[turn_++ % known]);
  }
}

// Lets a bot on the player's map answer.
void SmallTalk::answerInPublic(const Player& player) {
  if (world.now < quietUntil_ || !player.field) return;
  auto& around = player.field->players;
  auto one = around.lower_bound(FIRST_BOT);
  if (one == around.end() || !world.bots.find(one->first)) return;
  quietUntil_ = world.now + QUIET;
  world.after(2 * TYPING, [this, id = one->first] {
    world.talk.say(*world.hero(id), ChannelType::WORLD, PUBLIC_ANSWERS[turn_++ % std::size(PUBLIC_ANSWERS)]);
  });
}

void SmallTalk::everySecond() {
  constexpr int64_t NEWS_EVERY = 8 * 60'000;  // ms
  if (world.people().empty() || world.now < newsAt_ || news.empty()) return;
  bool first = std::exchange(newsAt_, world.now + NEWS_EVERY) == 0;
  auto& bots = world.bots.roster();
  for (size_t tries = 0; tries < bots.size() && !first; ++tries) {
    auto& hero = world.anyOf(bots);
    if (auto deed = world.anyOf(news)(hero); deed.code) return world.talk.report(hero, deed);
  }
}

template class Listed<SmallTalk>;

}  // namespace sandbox
