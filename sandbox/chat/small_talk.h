#pragma once
// The bots' replies to chat messages of human players, and occasional news about bots.
#include "protocol/notices.h"
#include "sandbox/feature.h"

namespace sandbox {

class SmallTalk : public Feature {
 public:
  using Feature::Feature;
  void answer(const Player& player, int channel, const std::string& words, int64_t to);
  void whisper(int64_t botId, int64_t to, const std::string& words);  // sends a bot's message after the time that typing it takes

  // By word: what a bot does when a player on the trial server sends it this word in private. The bot answers with the returned text.
  std::map<std::string, std::function<std::string(const Hero& bot, const Player&)>> privateCommands;
  std::function<void(const Player&, const std::string& words)> answerInGuild;

  // Each function returns an achievement that fits the bot and can be announced as its news. If its code is 0, there is no news.
  std::vector<std::function<PlayerNotice(const Hero& bot)>> newsSources;

 private:
  void onSecond() override;
  void answerInPrivate(const Player& player, int64_t botId, const std::string& words);
  void answerInPublic();
  size_t answerNumber_ = 0;
  int64_t quietUntilMs_ = 0;
  int64_t nextNewsAtMs_ = 0;
};

}  // namespace sandbox
