#pragma once
// Friendships, which are always mutual, and gifts of gold. Bots are always online and accept every request.
#include "protocol/friends.h"
#include "sandbox/saved_data.h"

namespace sandbox {

class Friends : public Feature {
 public:
  explicit Friends(World& theWorld);
  const std::set<int64_t>& friendsOf(int64_t heroId) { return lists_.read(heroId).friends; }
  bool areFriends(int64_t heroId, int64_t otherId) { return friendsOf(heroId).contains(otherId); }
  bool isOnline(int64_t heroId) { return heroId >= FIRST_BOT_ID || world.player(heroId); }
  void befriend(int64_t firstId, int64_t secondId);
  // Returns whether the player may give something to the other hero. If not, tells the player why. Heroes of the trial server, where
  // everything is free, can give only to each other and to bots.
  bool checkCanGive(Player& player, int64_t receiverId);

 private:
  struct FriendList {
    std::set<int64_t> friends, requesterIds;  // `requesterIds` wait for this hero's answer
    void fields(auto& io) { io(friends, requesterIds); }
  };
  void equipForTrial(Player& player) override;
  void onLevelUp(Player& player, int previousLevel) override;
  void onDeed(Player& player, const Deed& deed) override;
  void onLogin(Player& player) override;
  void onLogout(Player& player) override { sendOnlineState(player, false); }

  void requestFriendship(Player& player, const FriendAddRequest& request);
  void answerRequest(Player& player, const FriendAcceptRequest& request);
  void endFriendship(Player& player, const FriendDeleteRequest& request);
  void giveGold(Player& player, const LetterSendRequest& request);

  bool isFull(int64_t heroId);  // always false for bots
  void sendRequest(int64_t from, int64_t to);
  void addBotRequest(const Player& player);
  void notifyFriends(const Player& player);  // sends a new level, name or career to the player's friends
  void sendOnlineState(const Player& player, bool online);
  void sendFriend(int64_t to, int64_t about);
  FriendRecord describe(int64_t to, const Hero& about);

  PerHero<FriendList> lists_{world, "friends"};
};

}  // namespace sandbox
