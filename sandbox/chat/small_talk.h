#pragma once
// The bots' replies to a human player's chat.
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

 private:
  void answerInPrivate(const Player& player, int64_t folkId, const std::string& words);
  void answerInPublic(const Player& player);
  size_t turn_ = 0;
  int64_t quietUntil_ = 0;  // ms, in public
};

}  // namespace sandbox
