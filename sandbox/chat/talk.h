#pragma once
// The chat between players, and the announcements that the server makes to all of them:
//
//   world.talk.announce({.code = NoticeCode::createClub, .name = hero.name, .second = guild.name});
//   world.talk.announceLater(hero, {.code = NoticeCode::petStage, .templateId = stage});
#include "protocol/chat.h"
#include "protocol/notices.h"
#include "sandbox/saved_data.h"

namespace sandbox {

bool isRare(int templateId);
std::vector<PlayerNotice::Goods> rareOf(const Goods& goods);

class Talk : public Feature {
 public:
  explicit Talk(World& theWorld);
  void say(const Player& player, int channel, const std::string& words, int64_t to = 0);
  void say(const Hero& hero, int channel, const std::string& words, int64_t to = 0);  // also for a bot that is on no map
  void announce(const PlayerNotice& notice, int64_t guildId = 0);                     // to one guild, or to everybody if guildId is 0

  // Announces an achievement half a minute later, with the hero's name filled in. Another report with the same hero and code within that
  // time replaces the first.
  void announceLater(const Hero& hero, PlayerNotice notice);
  void announceRareGain(const Hero& hero, NoticeCode::Code code,
                        const Goods& goods);  // reports the rare items among `goods`, if there are any

  // Uses up one of the free loudspeaker messages that the player's VIP level gives every day. Returns false if none is left. Set by
  // VipPrivileges.
  std::function<bool(Player&)> useFreeSpeaker;

 private:
  // A private line that the listener has not answered. The client forgets such lines when it is closed, or enters with another hero.
  struct UnansweredLine {
    int64_t speakerId = 0;
    ServerTime sentAt{};  // when the listener's client last got it
    std::string words;
    void fields(auto& io) { io(speakerId, sentAt, words); }
  };
  void onLogin(Player& player) override { repeatUnanswered(player); }
  void repeatUnanswered(Player& player);
  void keepUntilAnswered(const Hero& speaker, const std::string& words, int64_t listenerId);
  Chat describe(const Hero& speaker, int channel, const std::string& words, int64_t to);
  void onChat(Player& player, const ChatRequest& request);
  bool payForSpeaker(Player& player, bool withGold);
  bool canHear(const Player& listener, const Hero& speaker, int channel, int64_t to);
  PerHero<std::vector<UnansweredLine>> unanswered_{world, "unansweredLines"};  // by listener, oldest first
  std::map<std::pair<int64_t, int>, int> reportCounts_;  // by hero id and notice code: number of reports since the last announcement
};

}  // namespace sandbox
