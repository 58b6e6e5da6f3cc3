#pragma once
// The chaos battle of three against three. Each kill brings the killer's side points and one of three crystals. Each crystal brings its
// side points every second.

#include <array>

#include "protocol/chaos.h"
#include "sandbox/arena/match.h"
#include "sandbox/copies/lobby.h"

namespace sandbox {

class Chaos : public Match, Lobby {
 public:
  explicit Chaos(World& theWorld);

 private:
  static constexpr int TRIES = 10, LENT_COMBAT = 100'000;
  struct Battle {
    std::array<std::vector<int64_t>, 2> teams;  // blue and red
    std::array<WarInfo3V3::Side, 2> sides{{{WarInfo3V3::blue}, {WarInfo3V3::red}}};
  };
  struct Record {
    int division = 1, score = 0, week = 0;
    int fights = 0;         // today
    int awardDivision = 0;  // division whose award can be claimed, 0 = none
    void fields(auto& io) { io(division, score, week, fights, awardDivision); }
  };

  // The lobby
  void openLobby(Player& player);
  void showLobby(Player& player);
  void match(Player& captain);
  int obstacle(const Hero& hero) override;
  // True while the player has the lobby open, because that is when combat power is lent.
  bool isBack(const Player& player) override { return player.lentCombat; }
  void seatLost(Player& player) override;
  void cancel(Player& player) override;
  void loggedOut(Player& player) override { loseLine(player); }

  // The standings
  Record recordOf(const Hero& hero);
  std::vector<const Hero*> ranking();
  void showRanking(Player& player, const RankInfo3V3Request& request);
  void claim(Player& player);
  void dayBegins() override;
  void newDay(Player& player) override;
  void equipForTrial(Player& player) override { records_[player.id].awardDivision = 1; }
  void did(Player& player, const Deed& deed) override;
  void lendPower(Player& player);  // lends the player combat power until the lobby closes or the battle is over
  void takePowerBack(Player& player);
  void leaving(Run&, Player& player) override { takePowerBack(player); }
  void giveBack(Run&, int64_t heroId) override { records_[heroId].fights = std::max(0, records_[heroId].fights - 1); }

  // The battle
  static Battle& battleOf(Run& run) { return own<Battle>(run); }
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

  PerVisit<int64_t> oathAskedAt_;  // time in ms of the latest TAOYUAN_INFO request, by which lendPower() recognises that the lobby opens
  PerVisit<int> arenaAsks_;
  PerHero<Record> records_{world, "chaos"};
};

}  // namespace sandbox
