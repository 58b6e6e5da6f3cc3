#pragma once
// The bots' replies to a human player's chat, and now and then some news of them.
#include "protocol/notices.h"
#include "sandbox/topic.h"

namespace sandbox {

class SmallTalk : public Topic {
 public:
  using Topic::Topic;
  void answer(const Player& player, int channel, const std::string& words, int64_t to);
  void whisper(int64_t folkId, int64_t to, const std::string& words);  // after the time that it takes to type

  // What one of the folk does when he is told a word in private, on the trial server; he answers with what it returns.
  std::map<std::string, std::function<std::string(const Hero& folk, const Player&)>> cues;
  std::function<void(const Player&, const std::string& words)> answerInGuild;

  // What one of the folk may just have achieved, in accord with what he has. Without a code: nothing.
  std::vector<std::function<PlayerNotice(const Hero& folk)>> news;

 private:
  void everySecond() override;
  void answerInPrivate(const Player& player, int64_t folkId, const std::string& words);
  void answerInPublic(const Player& player);
  size_t turn_ = 0;
  int64_t quietUntil_ = 0;  // ms, in public
  int64_t newsAt_ = 0;      // ms
};

}  // namespace sandbox
