#pragma once
// The three seats of a team that gathers for a dungeon, in the children "item1" to "item3" of a screen. The captain has the first seat, and
// can remove members and invite friends to the other seats. The seat of an invited friend stays reserved for ten seconds.
#include <array>
#include <optional>

#include "engine/base/find.h"
#include "engine/base/handler.h"
#include "hud/copies/friend_invite_panel.h"
#include "protocol/team_seats.h"
#include "ui/kit/windows/panel_slot.h"

class TeamSeats : public Owner {
 public:
  static constexpr int CAPTAIN = TeamSeat::CAPTAIN, SEATS = TeamSeat::COUNT;
  struct Requests {
    std::function<bool(const FriendInfo&, int seat)> invite;  // returns false if it refused with a message
    std::function<void(int seat)> kick;
    Handler<> leave;
    std::function<bool()> mayInvite = [] { return true; };  // called before the friend list opens; false if it refused with a message
  };

  TeamSeats(View& screen, Requests requests);
  ~TeamSeats() { invitePanel_.close(); }

  // Called for messages from the server. Invalid seat numbers are ignored.
  void updatePlayerInfo(const std::vector<SeatedPlayer>& members);
  void quitTeam(int seat);
  void resetInviteStatus(int seat);

  int myPos() const { return myPos_; }  // 0 if not known yet
  bool isCaptain() const { return myPos_ == CAPTAIN; }
  int playerCount() const;
  static bool hasFriends();                             // in the open lobby; their team would end if the lobby closed
  static void askToLeave(std::function<void()> leave);  // calls `leave`; if friends are in the lobby, the player must confirm first
  // Asks whether the player accepts an invitation to another team, and then whether to leave the friends in the open lobby, if there are
  // any.
  static void askToJoin(std::string question, std::function<void()> accept, std::function<void()> refuse);
  std::vector<int> freeSeats() const;
  bool isSeatedOrInvited(int64_t userId) const;
  bool invite(const FriendInfo& player, int seatNumber);  // returns false if it refused with a message

 private:
  static void askToSwitchTeam(std::function<void()> join, std::function<void()> refuse);
  std::string leaveQuestion() const;
  struct Seat {
    View* view = nullptr;
    std::optional<SeatedPlayer> member;
    int64_t invitedId = 0;   // user id of the invited friend
    int reservedFrames = 0;  // for which the seat remains reserved
  };
  Seat* findSeat(int seat) { return findNth(seats_, seat); }
  void updateSeats();
  void updateSeat(int seatNumber);
  void onSeatTap(int seatNumber);
  void onLeaveTap(int seatNumber);
  void tick();

  static inline WeakRef<TeamSeats> openLobby_;  // the static functions are about these seats

  Requests requests_;
  std::array<Seat, SEATS> seats_;
  int myPos_ = 0;
  PanelSlot<FriendInvitePanel> invitePanel_;
};
