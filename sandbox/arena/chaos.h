#pragma once
// The chaos battle. Each kill gives its side points and one of three crystals; each crystal gives points every second.

#include <array>
#include <list>

#include "protocol/chaos.h"
#include "sandbox/arena/match.h"

namespace sandbox {

class Chaos : public Match {
 public:
  explicit Chaos(World& theWorld);

 private:
  static constexpr int SEATS = 3, TRIES = 10, LENT_COMBAT = 100'000;
  struct Team {
    std::array<int64_t, SEATS + 1> seats{}, invited{};  // from 1
    int seatOf(int64_t heroId) const;                   // 0: none
    size_t size() const;
  };
  struct Battle {
    std::array<std::vector<int64_t>, 2> teams;  // blue and red
    std::array<WarInfo3V3::Side, 2> sides{{{WarInfo3V3::blue}, {WarInfo3V3::red}}};
  };
  struct Record {
    int division = 1, score = 0, week = 0;
    int fights = 0;         // today
    int awardDivision = 0;  // of yesterday; 0: taken
    void fields(auto& io) { io(division, score, week, fights, awardDivision); }
  };

  // The lobby: chaos_team.cpp
  Team* teamOf(int64_t heroId);
  std::vector<Player*> peopleOf(const Team& team);
  bool isReady(int64_t heroId);
  void openLobby(Player& player);
  void reunite(Player& player);
  void showLobby(Player& player);
  void invite(Player& captain, const InviteFriend3V3Request& request);
  InviteError3V3::Code obstacle(int64_t heroId);
  void answer(int64_t heroId, const InviteAnswer3V3& request);
  void vacate(Team& team, int seat, int told);
  void quit(Player& player);
  void kick(Player& captain, const Seat3V3& request);
  void match(Player& captain);
  void cancel(Player& player);
  void loggedOut(Player& player) override;
  void rest(const Team& team, int64_t goingId);

  // The standings: chaos.cpp
  Record recordOf(const Hero& hero);
  std::vector<const Hero*> ranking();
  void showRanking(Player& player, const RankInfo3V3Request& request);
  void claim(Player& player);
  void newDay(Player& player) override;
  void endSeason();
  void equipForTrial(Player& player) override { records_[player.id].awardDivision = 1; }
  void did(Player& player, const Deed& deed) override;
  void lendPower(Player& player);  // while the lobby is open, and in the battle
  void takePowerBack(Player& player);
  void leaving(Run&, Player& player) override { takePowerBack(player); }
  void forsaken(Run&, int64_t heroId) override { records_[heroId].fights = std::max(0, records_[heroId].fights - 1); }

  // The battle: chaos.cpp
  static Battle& battleOf(Run& run) { return std::any_cast<Battle&>(run.own); }
  void start(const std::vector<Player*>& captains);
  MapPoint placeFor(Run& run, Player& player) override;
  void begin(Run& run) override;
  void fillSeats(Run& run);
  void fell(Run& run, Player& fallen, Fighter& by) override;
  void second(Run& run) override;
  void timeUp(Run& run) override { finish(run); }
  bool hasWon(Run& run, Player& player) override;
  Goods reward(Run&, Player&) override { return {}; }
  void ended(Run& run, Player& player) override;
  void showBattle(Player& player);
  void report(Player& player, const Report3V3Request& request);

  std::list<Team> teams_;
  std::map<std::pair<int64_t, size_t>, int64_t> resting_;  // today, by captain and seat: who has not come back to the lobby yet
  std::map<int64_t, int64_t> oathAskedAt_;                 // ms, by hero
  std::map<int64_t, int> arenaAsks_;                       // by hero, since his login
  PerHero<Record> records_{world, "chaos"};
};

}  // namespace sandbox
