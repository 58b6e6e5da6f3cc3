/*
 * Declares the chat handler, which keeps no state besides its reference to the world.
 */
#pragma once
#include "protocol/chat.h"
#include "sandbox/figures.h"

namespace sandbox {

class World;

class Talk {
 public:
  explicit Talk(World& world);
  void say(const Player& player, int channel, const std::string& words, int64_t to = 0);

 private:
  World& world_;
};

}  // namespace sandbox
