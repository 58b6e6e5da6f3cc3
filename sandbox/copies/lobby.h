#pragma once
// Where a captain and his friends gather for a copy. Seats count from 1; the first is his. The folk accept every invitation, and who loses
// his line finds his seat again.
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
    int seatOf(int64_t heroId) const;  // 0: none
  };
  struct Words {                                   // of this copy
    int invite, answer, kick, quit;                // requests; by the last three all hear what has come of them
    int offered, invitation, declined;             // to the captain, to his friend, and to the captain again
    int refusal, away, inTeam, inCopy, seatTaken;  // codes
  };

  Lobby(World& world, Searches& searches, const Words& words);
  ~Lobby() = default;

  virtual int obstacle(const Hero& hero) = 0;                     // a code, if he may not enter the copy
  virtual bool isBack(const Player&) { return true; }             // to take his seat again
  virtual void seatLost(Player&) {}                               // he has left, or was sent away
  virtual void cancel(Player& player) { searches_.end(player); }  // what he searches: his team changes

  int obstacleFor(int64_t heroId);  // also away, in a copy or in a team
  Team* teamOf(int64_t heroId);
  std::vector<Player*> peopleOf(const Team& team);
  Team& found(int64_t captainId);
  void disband(int64_t memberId);  // without a word
  void quit(Player& player);
  void loseLine(Player& player);
  void rest(const Team& team, int64_t goingId);  // for whoever comes back
  void reunite(Player& player);
  void forget(int64_t heroId, int64_t goneUntil = INT64_MAX);  // ms

 private:
  struct Resting {
    int64_t heroId = 0, since = 0;  // ms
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
  std::map<std::pair<int64_t, int>, Resting> resting_;  // by captain and seat: who has not come back yet
};

}  // namespace sandbox
