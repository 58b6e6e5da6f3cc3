/*
 * Lets bots reply to chat lines and now and then report news. answer() picks the kind of reply by
 * listener and channel; replies go out through Talk::say() after a pause, as if typed. The public
 * members for commands, guild answers and news are for other features to fill, and while one is
 * empty its step is skipped. Private and public replies share one counter, which walks through the
 * fixed texts in turn.
 */
#include "sandbox/chat/small_talk.h"

#include "data/static/people/channel_type.h"
#include "sandbox/bots/bots.h"
#include "sandbox/chat/talk.h"
#include "sandbox/invite/invite_code.h"
#include "sandbox/team/teams.h"
#include "sandbox/world.h"

namespace sandbox {

constexpr int64_t TYPING_MS = 1500, PUBLIC_ANSWER_INTERVAL_MS = 20'000;
constexpr const char* PRIVATE_ANSWERS[] = {"在呢，刚打完一只怪#01", "想一起玩就跟我说“组队”。", "哈哈，说得对#05", "今天的日常做完了吗？",
                                           "跟我说“求婚”或“结义”，我可是会当真的。"};
constexpr const char* PUBLIC_ANSWERS[] = {"算我一个！", "路过，顶一下。", "欢迎加我好友！", "说得好#05"};

void SmallTalk::answer(const Player& player, int channel, const std::string& words, int64_t to) {
  // A private line to a human matches none of these branches and gets no reply.
  if (world.bots.find(to)) answerInPrivate(player, to, words);
  else if (channel == ChannelType::WORLD || channel == ChannelType::SPEAKER) answerInPublic();
  else if (channel == ChannelType::CLUB && answerInGuild) answerInGuild(player, words);
}

void SmallTalk::whisper(int64_t botId, int64_t to, const std::string& words) {
  // The ids and the text are copied because the caller's references may be gone when this runs.
  // The bot is looked up then, and its id must still belong to a hero.
  world.runAfter(TYPING_MS, [=, this] { world.talk.say(*world.hero(botId), ChannelType::PRIVATE, words, to); });
}

void SmallTalk::answerInPrivate(const Player& player, int64_t botId, const std::string& words) {
  // `privateCommands` work only on the trial server. Elsewhere, a free wedding or oath with a bot would be worth more than any prize.
  bool onTrial = player.hero.isOnTrial();
  // The first word in map order that occurs anywhere in the line wins. Its action happens at once;
  // the bot's text follows after the typing time.
  for (auto& [word, act] : privateCommands)
    if (onTrial && words.find(word) != words.npos) return whisper(botId, player.id, act(*world.hero(botId), player));
  if (words.find("组队") != words.npos) {
    bool invited = world.feature<Teams>().invite(botId, player.id);
    whisper(botId, player.id, invited ? "好啊，邀请发给你了！" : "现在不方便组队，下次吧。");
  } else if (words.find("邀请码") != words.npos) {
    whisper(botId, player.id, "我的邀请码是" + inviteCodeOf(botId));
  } else {
    // With five texts on trial and four elsewhere, number 4 gives the final text on trial and the
    // first one elsewhere.
    size_t answerCount = std::size(PRIVATE_ANSWERS) - (onTrial ? 0 : 1);  // the final entry mentions the words that make a bot act
    whisper(botId, player.id, PRIVATE_ANSWERS[answerNumber_ % answerCount]);
    ++answerNumber_;
  }
}

void SmallTalk::answerInPublic() {
  if (world.nowMs < quietUntilMs_) return;
  // Set before the pause, so that lines arriving during those three seconds bring no second
  // answer. The limit holds for all players together.
  quietUntilMs_ = world.nowMs + PUBLIC_ANSWER_INTERVAL_MS;
  world.runAfter(2 * TYPING_MS, [this] {
    world.talk.say(world.bots.randomSpeaker(), ChannelType::WORLD, PUBLIC_ANSWERS[answerNumber_ % std::size(PUBLIC_ANSWERS)]);
    ++answerNumber_;
  });
}

void SmallTalk::onSecond() {
  constexpr int64_t NEWS_INTERVAL_MS = 8 * 60'000;
  if (world.onlinePlayers().empty() || world.nowMs < nextNewsAtMs_ || newsSources.empty()) return;
  // The first second with a player online just starts the clock, so news does not come right after
  // a server start.
  bool isFirstSecond = nextNewsAtMs_ == 0;
  nextNewsAtMs_ = world.nowMs + NEWS_INTERVAL_MS;
  if (isFirstSecond) return;
  auto& bots = world.bots.roster();
  // Draws at random and may draw a bot twice, so the number of tries is limited. If none has news,
  // the next attempt is a full interval away.
  for (size_t tries = 0; tries < bots.size(); ++tries) {
    auto& hero = world.randomElement(bots);
    if (world.player(hero.id)) continue;  // players may see that the bot does something else
    auto news = world.randomElement(newsSources)(hero);
    if (news.code) return world.talk.announceLater(hero, news);
  }
}

void Features::addSmallTalk(World& world) { world.feature<SmallTalk>(); }

}  // namespace sandbox
