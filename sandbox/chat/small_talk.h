#pragma once
// The bots' replies to chat messages of human players, and occasional news about bots.
#include "protocol/notices.h"
#include "sandbox/topic.h"

namespace sandbox {

class SmallTalk : public Topic {
 public:
  using Topic::Topic;
  void answer(const Player& player, int channel, const std::string& words, int64_t to);
  void whisper(int64_t botId, int64_t to, const std::string& words);  // sends a bot's message after the time that typing it takes

  // By word: what a bot does when a player on the trial server sends it this word in private. The bot answers with the returned text.
  std::map<std::string, std::function<std::string(const Hero& bot, const Player&)>> cues;
  std::function<void(const Player&, const std::string& words)> answerInGuild;

  // Each function returns an achievement that fits the bot and can be announced as its news. If its code is 0, there is no news.
  std::vector<std::function<PlayerNotice(const Hero& bot)>> news;

 private:
  void everySecond() override;
  void answerInPrivate(const Player& player, int64_t botId, const std::string& words);
  void answerInPublic(const Player& player);
  size_t turn_ = 0;
  int64_t quietUntil_ = 0;  // time in ms before which no bot answers in public
  int64_t newsAt_ = 0;      // time in ms of the next news
};

}  // namespace sandbox
