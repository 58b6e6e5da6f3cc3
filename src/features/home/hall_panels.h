#pragma once
// Pop-ups of the player's home: one upgrades its hall, the other one waters the trees of friends.
#include <vector>

#include "ui/kit/people/friend_cards.h"
#include "ui/kit/windows/pop_up.h"

class HomeLevelUpPanel : public PopUp {
 public:
  HomeLevelUpPanel();

 private:
  void upgrade();
};

class HomeFriendListPanel : public PopUp {
 public:
  explicit HomeFriendListPanel(const std::vector<int64_t>& friends);

 private:
  void addVisitButton(View& card, int64_t userId);
  void waterAll();
  std::vector<int64_t> friends_;
  FriendCards cards_;
};
