#pragma once
// What players say, and what the server tells all of them:
//
//   world.talk.announce({.code = NoticeCode::createClub, .name = hero.name, .second = guild.name});
//   world.talk.announce({.code = NoticeCode::petStage, .player = world.sight.link(hero), .templateId = stage});
#include "protocol/chat.h"
#include "protocol/notices.h"
#include "sandbox/topic.h"

namespace sandbox {

class Talk : public Topic {
 public:
  explicit Talk(World& theWorld);
  void say(const Player& player, int channel, const std::string& words, int64_t to = 0);
  void say(const Hero& hero, int channel, const std::string& words, int64_t to = 0);  // also one of the folk who is on no map
  void announce(const PlayerNotice& notice, int64_t guildId = 0);                     // to everybody, or to one guild

  std::function<bool(Player&)> takeFreeSpeaker;  // of a privilege: true if the hero had a free line left

 private:
  void chat(Player& player, const ChatRequest& request);
  bool paySpeaker(Player& player, bool withGold);
  bool hears(const Player& listener, const Hero& speaker, int channel, int64_t to);
};

}  // namespace sandbox
