#pragma once
#include "protocol/chat.h"
#include "sandbox/topic.h"

namespace sandbox {

class Talk : public Topic {
 public:
  explicit Talk(World& theWorld);
  void say(const Player& player, int channel, const std::string& words, int64_t to = 0);
};

}  // namespace sandbox
