#pragma once
// A small menu of actions for another player, shown at the place of the tap. Each feature adds its own actions:
//
//   playerMenu().add(MenuType::addFriend, [](auto& player, int) { return !isFriend(player.userId); }, [](auto& player) { ... });
//   playerMenu().show(player, touch.now);
#include <functional>
#include <map>

#include "engine/scene/node.h"

class BasePlayerInfo;

class PlayerMenuOffers {
 public:
  using Condition = std::function<bool(const BasePlayerInfo& player, int origin)>;
  using Run = std::function<void(const Ref<BasePlayerInfo>& player)>;
  void add(int type, Condition isOffered, Run run);  // type: a constant of MenuType
  // `origin` is MenuType::fromFriend if the player was tapped in the list of friends, otherwise 0.
  void show(const Ref<BasePlayerInfo>& player, Point window = {200, 0}, int origin = 0);
  void clear() { offers_.clear(); }  // called when the Game is destroyed

 private:
  struct Offer {
    Condition isOffered;
    Run run;
  };
  std::map<int, Offer> offers_;
  WeakRef<Node> menu_;  // the open menu; there is at most one
};
PlayerMenuOffers& playerMenu();

void addFriendActions();  // adds the actions for friends and teams
