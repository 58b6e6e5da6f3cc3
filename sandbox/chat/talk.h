#pragma once
// What players say, and what the server tells all of them:
//
//   world.talk.announce({.code = NoticeCode::createClub, .name = hero.name, .second = guild.name});
//   world.talk.report(hero, {.code = NoticeCode::petStage, .templateId = stage});
#include "protocol/chat.h"
#include "protocol/notices.h"
#include "sandbox/topic.h"

namespace sandbox {

bool isRare(int goodsId);
std::vector<PlayerNotice::Goods> rareOf(const Goods& goods);

class Talk : public Topic {
 public:
  explicit Talk(World& theWorld);
  void say(const Player& player, int channel, const std::string& words, int64_t to = 0);
  void say(const Hero& hero, int channel, const std::string& words, int64_t to = 0);  // also one of the folk who is on no map
  void announce(const PlayerNotice& notice, int64_t guildId = 0);                     // to everybody, or to one guild

  // The same for what a hero has achieved; his name is filled in. Of several such deeds in a row only the last is news.
  void report(const Hero& hero, PlayerNotice deed);
  void reportGain(const Hero& hero, int code, const Goods& goods);  // the rare ones among them, if there are any

  std::function<bool(Player&)> takeFreeSpeaker;  // of a privilege: true if the hero had a free line left

 private:
  void chat(Player& player, const ChatRequest& request);
  bool paySpeaker(Player& player, bool withGold);
  bool hears(const Player& listener, const Hero& speaker, int channel, int64_t to);
  std::map<std::pair<int64_t, int>, int> unreported_;  // by hero and code: how often he has done it
};

}  // namespace sandbox
