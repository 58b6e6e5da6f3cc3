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
  static constexpr int FIGHTS_PER_DAY = 10, LENT_COMBAT = SelfInfo3V3::MIN_COMBAT;
  using BothTeams = std::array<std::vector<int64_t>, 2>;  // ids of the blue and of the red fighters
  struct Battle {
    BothTeams teams;
    std::array<WarInfo3V3::Side, 2> sides{{{WarInfo3V3::blue}, {WarInfo3V3::red}}};
  };
  struct Record {
    int division = 1, score = 0, week = 0;
    int fightsToday = 0;
    int awardDivision = 0;  // division whose award can be claimed, 0 = none
    void fields(auto& io) { io(division, score, week, fightsToday, awardDivision); }
  };

  // The lobby
  void openLobby(Player& player);
  void showLobby(Player& player);
  SelfInfo3V3::Member describeMate(int seat, const Hero& mate);
  void startSearch(Player& captain);
  std::vector<Player*> partyOf(Player& player);  // who is online of the player's team, or only the player
  int entryError(const Hero& hero) override;
  // Combat power is lent while the player has the lobby open.
  bool isBack(const Player& player) override { return player.lentCombat; }
  void onSeatLost(Player& player) override;
  void cancelSearch(Player& player) override;
  void onLogout(Player& player) override { quitWithReservation(player); }

  // The standings
  Record recordOf(const Hero& hero);
  std::vector<const Hero*> ranking();
  void showRanking(Player& player, const RankInfo3V3Request& request);
  void claimAward(Player& player);
  void onDayBegins() override;
  void onNewDay(Player& player) override;
  void equipForTrial(Player& player) override { records_[player.id].awardDivision = 1; }
  void onDeed(Player& player, const Deed& deed) override;
  void lendPower(Player& player);  // lends the player combat power until the lobby closes or the battle is over
  void endLending(Player& player);
  void onLeaving(Run&, Player& player) override { endLending(player); }
  void refundEntry(Run&, int64_t heroId) override { records_[heroId].fightsToday = std::max(0, records_[heroId].fightsToday - 1); }

  // The battle
  static Battle& battleOf(Run& run) { return dataOf<Battle>(run); }
  bool joinsRed(const Battle& battle, const Team& lobby);
  void startBattle(const std::vector<Player*>& captains);
  std::vector<Player*> groupByTeam(std::vector<Player*> captains);
  void onEntering(Run& run, Player& player) override;
  MapPoint arrivalPlace(Run& run, const Player& player) override;
  void onBegin(Run& run) override;
  void onArrival(Run& run, Player& player) override;
  void fillSeats(Run& run);
  BothTeams fillWithBots(const BothTeams& teams, std::vector<const Hero*> bots);
  void onFighterDied(Run& run, Player& fallen, Fighter& killer) override;
  void onRunSecond(Run& run) override;
  void onTimeUp(Run& run) override { endMatch(run); }
  bool hasWon(Run& run, Player& player) override;
  Goods reward(Run&, Player&) override { return {}; }
  void onEnded(Run& run, Player& player) override;
  void showBattle(Player& player);
  void reportIdler(Player& player, const Report3V3Request& request);

  PerVisit<int> latestRequest_;  // message type
  PerHero<Record> records_{world, "chaos"};
};

}  // namespace sandbox
