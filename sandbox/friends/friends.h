#pragma once
// Friendships, which are always mutual, and gifts of gold. Bots are always online and accept every request.
#include "protocol/friends.h"
#include "sandbox/kept.h"

namespace sandbox {

class Friends : public Topic {
 public:
  explicit Friends(World& theWorld);
  const std::set<int64_t>& of(int64_t heroId) { return books_.read(heroId).friends; }
  bool areFriends(int64_t one, int64_t other) { return of(one).contains(other); }
  bool isOnline(int64_t heroId) { return heroId >= FIRST_BOT || world.player(heroId); }
  void befriend(int64_t one, int64_t other);
  // Returns whether the player may give something to the other hero. If not, tells the player why. Heroes of the trial server, where
  // everything is free, can give only to each other and to bots.
  bool mayTreat(Player& player, int64_t other);

 private:
  struct Book {
    std::set<int64_t> friends, asking;  // asking: heroes whose requests wait for this hero's answer
    void fields(auto& io) { io(friends, asking); }
  };
  void equipForTrial(Player& player) override;
  void levelled(Player& player, int before) override;
  void did(Player& player, const Deed& deed) override;
  void loggedIn(Player& player) override;
  void loggedOut(Player& player) override { tellOnline(player, false); }

  void request(Player& player, const FriendAddRequest& request);
  void answer(Player& player, const FriendAcceptRequest& request);
  void part(Player& player, const FriendDeleteRequest& request);
  void giveGold(Player& player, const LetterSendRequest& request);

  bool isFull(int64_t heroId);  // always false for bots
  void ask(int64_t from, int64_t to);
  void askByBots(const Player& player);
  void tellNews(const Player& player);  // sends a new level, name or career to the player's friends
  void tellOnline(const Player& player, bool online);
  void tellChange(int64_t to, int64_t about);
  FriendRecord describe(int64_t to, const Hero& about);

  PerHero<Book> books_{world, "friends"};
};

}  // namespace sandbox
