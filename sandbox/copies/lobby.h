#pragma once
// The room in which a captain and friends gather for a dungeon. Seats count from 1, and seat 1 is the captain's. Bots accept every
// invitation, and disconnected players get their seats back.
#include <list>

#include "protocol/team_seats.h"
#include "sandbox/copies/searches.h"

namespace sandbox {

class Lobby {
 protected:
  static constexpr int CAPTAIN = TeamSeat::CAPTAIN, SEATS = TeamSeat::COUNT;
  struct Team {
    std::map<int, int64_t> seats, invited;
    int64_t captain() const { return seats.at(CAPTAIN); }
    int seatOf(int64_t heroId) const;  // 0 if the hero has no seat
  };
  struct Codes {  // messages and error codes of this dungeon
    ClientMessage<SeatOffer> invite;
    Message<SeatAnswer, SeatResult> answer;       // also tells the team who has joined
    Message<TeamSeat, TeamSeat> kick;             // also tells the team who was sent away
    Message<NoFields, TeamSeat> quit;             // also tells the team who has left
    ServerMessage<SeatResult> offered, declined;  // sent to the captain
    ServerMessage<SeatInvitation> invitation;     // sent to the invited friend
    int refusal, away, inTeam, inCopy, seatTaken;
  };

  Lobby(World& world, Searches& searches, const Codes& codes);
  ~Lobby() = default;

  virtual int entryError(const Hero& hero) = 0;                          // 0 if the hero may enter the dungeon
  virtual bool isBack(const Player&) { return true; }                    // whether the player can take the reserved seat again
  virtual void onSeatLost(Player&) {}                                    // the player has left or was sent away
  virtual void cancelSearch(Player& player) { searches_.stop(player); }  // because the team changes

  int joinError(int64_t heroId);  // like entryError(), with error codes also for heroes who are offline, in a dungeon or in a team
  Team* teamOf(int64_t heroId);
  std::vector<Player*> onlineMembers(const Team& team);
  Team& createTeam(int64_t captainId);
  void invite(Player& captain, const SeatOffer& offer);
  void disband(int64_t memberId);  // removes the member's team and notifies nobody
  void quit(Player& player);
  void quitWithReservation(Player& player);                // for disconnected players, who get their seats back
  void reserveSeats(const Team& team, int64_t leavingId);  // reserves the leaving member's seat; if the captain leaves, all seats
  void restoreSeats(Player& player);
  void dropReservations(int64_t heroId, int64_t madeUntilMs = INT64_MAX);

 private:
  struct Reservation {
    int64_t heroId = 0, madeAtMs = 0;
  };
  bool isReady(int64_t heroId);
  void answer(int64_t heroId, const SeatAnswer& answer);
  void kick(Player& captain, int seat);
  void takeSeat(Team& team, int seat, int64_t heroId);
  void vacateSeat(Team& team, int seat, ServerMessage<TeamSeat> type);

  World& world_;
  Searches& searches_;
  const Codes codes_;
  std::list<Team> teams_;
  std::map<std::pair<int64_t, int>, Reservation> reservations_;  // reserved seats, by captain id and seat
};

}  // namespace sandbox
