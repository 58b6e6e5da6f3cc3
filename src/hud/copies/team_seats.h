#pragma once
// The three seats of a team that gathers for a copy, in the children "item1" to "item3" of a screen. The first is the captain's. He
// invites friends into the others, which then wait ten seconds for the answer, and may send their members away.
#include <array>
#include <optional>

#include "hud/copies/friend_invite_panel.h"
#include "protocol/team_seats.h"
#include "ui/kit/windows/panel_slot.h"

class TeamSeats : public Owner {
 public:
  static constexpr int CAPTAIN = 1, SEATS = 3;
  struct Requests {
    std::function<bool(const FriendInfo&, int seat)> invite;  // false: refused with a word
    std::function<void(int seat)> kick;
    std::function<void()> leave;
    std::function<bool()> mayInvite = [] { return true; };  // before the friends are listed; false: refused with a word
  };

  TeamSeats(View& screen, Requests requests);
  ~TeamSeats() { invitePanel_.close(); }

  // What the server says. A number that is no seat changes nothing.
  void updatePlayerInfo(const std::vector<SeatedPlayer>& members);
  void quitTeam(int seat);
  void resetInviteStatus(int seat);

  int myPos() const { return myPos_; }  // 0: not known yet
  bool isCaptain() const { return myPos_ == CAPTAIN; }
  int playerCount() const;
  static bool holdFriends();                            // in the lobby that is open: closing it would send them home
  static void askToLeave(std::function<void()> leave);  // without friends there he goes at once
  // The same before he joins another team: he has left his own by then, or refuses.
  static void askToChange(std::function<void()> join, std::function<void()> refuse);
  std::vector<int> freeSeats() const;
  bool has(int64_t userId) const;  // seated or invited
  bool invite(const FriendInfo& whom, int number);

 private:
  std::string leavingText() const;
  struct Seat {
    View* view = nullptr;
    std::optional<SeatedPlayer> member;
    int64_t invited = 0;  // a user id
    int lock = 0;         // frames that it still waits for him
  };
  Seat* find(int seat) { return seat >= 1 && seat <= SEATS ? &seats_[static_cast<size_t>(seat - 1)] : nullptr; }
  void draw(int number);
  void tapSeat(int number);
  void tapLeave(int number);
  void tick();

  Requests requests_;
  std::array<Seat, SEATS> seats_;
  int myPos_ = 0;
  PanelSlot<FriendInvitePanel> invitePanel_;
};
