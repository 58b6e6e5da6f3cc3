#pragma once
#include <string_view>

// The entries of the menu for another player, and the places from which it is opened.
namespace MenuType {

enum : int {
  showPlayerInfo = 100,
  addFriend = 101,
  deleteFriend = 102,
  teamInvite = 107,
  teamChangeLeader = 108,
  teamKick = 109,
  sendMessage = 113,
  compareFight = 114,
  friendHome = 115,
  fromChat = 1001,
  fromFriend = 1002,
};

constexpr std::string_view getIcon(int type) {
  switch (type) {
    case showPlayerInfo: return "icon/ui_operation7.png";
    case addFriend: return "icon/ui_operation2.png";
    case deleteFriend: return "icon/ui_operation6.png";
    case teamInvite: return "icon/ui_operation3.png";
    case teamChangeLeader: return "icon/ui_captainCrown.png";
    case teamKick: return "icon/ui_leaveDoor.png";
    case sendMessage: return "icon/ui_operation5.png";
    case compareFight: return "icon/ui_operation4.png";
    case friendHome: return "icon/home_friendIcon.png";
  }
  return {};
}

}  // namespace MenuType
