#pragma once
// What can be done with another player, as a small menu where he was touched. Each feature adds what it offers:
//
//   playerMenu().add(MenuType::addFriend, [](auto& player, int) { return !isFriend(player.userId); }, [](auto& player) { ... });
//   playerMenu().show(player, touch.now);
#include <functional>
#include <map>

#include "engine/scene/node.h"

class BasePlayerInfo;

class PlayerMenuOffers {
 public:
  using Offered = std::function<bool(const BasePlayerInfo& player, int origin)>;
  using Run = std::function<void(const Ref<BasePlayerInfo>& player)>;
  void add(int type, Offered offered, Run run);                                           // type: of MenuType
  void show(const Ref<BasePlayerInfo>& player, Point window = {200, 0}, int origin = 0);  // origin: MenuType::fromChat, fromFriend
  void clear() { offers_.clear(); }                                                       // when the game ends

 private:
  struct Offer {
    Offered offered;
    Run run;
  };
  std::map<int, Offer> offers_;
  WeakRef<Node> menu_;  // at most one is open
};
PlayerMenuOffers& playerMenu();

void offerFriendship();  // what friends and teams offer
