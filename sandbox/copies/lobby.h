#pragma once
// The room in which a captain and friends gather for a dungeon. Seats count from 1, and seat 1 is the captain's. Bots accept every
// invitation, and disconnected players get their seats back.
#include <list>

#include "protocol/team_seats.h"
#include "sandbox/copies/searches.h"

namespace sandbox {

class Lobby {
 protected:
  static constexpr int CAPTAIN = 1, SEATS = 3;
  struct Team {
    std::map<int, int64_t> seats, invited;
    int64_t captain() const { return seats.at(CAPTAIN); }
    int seatOf(int64_t heroId) const;  // 0 if the hero has no seat
  };
  struct Words {                                   // message types and codes of this dungeon
    int invite, answer, kick, quit;                // requests; the last three are also sent to the team as results
    int offered, invitation, declined;             // sent to the captain, to the invited friend, and to the captain after a refusal
    int refusal, away, inTeam, inCopy, seatTaken;  // error codes
  };

  Lobby(World& world, Searches& searches, const Words& words);
  ~Lobby() = default;

  virtual int obstacle(const Hero& hero) = 0;                     // an error code if the hero may not enter the dungeon, otherwise 0
  virtual bool isBack(const Player&) { return true; }             // whether the player can take the reserved seat again
  virtual void seatLost(Player&) {}                               // the player has left or was sent away
  virtual void cancel(Player& player) { searches_.end(player); }  // ends the player's search, because the team changes

  int obstacleFor(int64_t heroId);  // like obstacle(), with error codes also for heroes who are offline, in a dungeon or in a team
  Team* teamOf(int64_t heroId);
  std::vector<Player*> peopleOf(const Team& team);
  Team& found(int64_t captainId);
  void disband(int64_t memberId);  // removes the member's team and notifies nobody
  void quit(Player& player);
  void loseLine(Player& player);
  void rest(const Team& team, int64_t goingId);  // reserves the leaving member's seat; if the captain leaves, all seats
  void reunite(Player& player);
  void forget(int64_t heroId, int64_t goneUntil = INT64_MAX);  // drops the hero's reservations, except those made after this time in ms

 private:
  struct Resting {
    int64_t heroId = 0, since = 0;  // since: time in ms from which the seat is reserved
  };
  bool isReady(int64_t heroId);
  void invite(Player& captain, const SeatOffer& offer);
  void answer(int64_t heroId, const SeatAnswer& answer);
  void kick(Player& captain, int seat);
  void sitDown(Team& team, int seat, int64_t heroId);
  void vacate(Team& team, int seat, int told);

  World& world_;
  Searches& searches_;
  const Words words_;
  std::list<Team> teams_;
  std::map<std::pair<int64_t, int>, Resting> resting_;  // reserved seats, by captain id and seat
};

}  // namespace sandbox
