#pragma once
// The two arenas. Each is a ladder of 5000 ranks. Whoever defeats an opponent of a better rank takes that rank.

#include "data/model/arena/arena_info.h"
#include "protocol/arena.h"
#include "sandbox/saved_data.h"
#include "sandbox/tries.h"

namespace sandbox {

class Ladders : public Feature {
 public:
  explicit Ladders(World& theWorld);
  int rankOf(ArenaKind::Kind kind, int64_t heroId);  // LAST_RANK + 1 for a hero who holds no rank

 private:
  struct Standing {  // of one hero in one arena
    Tries<ArenaInfo::ATTEMPT_RECOVERY_SECONDS> tries;
    int unused = 0, awardRank = 0;
    bool hasAward = false;
    int mailedAwards = 0;  // since the hero last fought in this arena or claimed an award
    void fields(auto& io) { io(tries.used, tries.nextAtSeconds, unused, unused, awardRank, hasAward, mailedAwards); }
  };
  struct Today {
    int boughtBoosts = 0, fights = 0;
    void fields(auto& io) { io(boughtBoosts, fights); }
  };
  struct Standings {
    std::map<int, Standing> byKind;
    void fields(auto& io) { io(byKind); }
  };
  struct Holders {
    std::map<int, std::map<int, int64_t>> byKind;  // hero ids by arena and rank; made-up opponents hold all other ranks
    void fields(auto& io) { io(byKind); }
  };

  void onSecond() override;
  void onDayBegins() override;
  void onNewDay(Player& player) override;
  void equipForTrial(Player& player) override;
  void onLevelUp(Player& player, int previousLevel) override;
  UseResult useItem(Player& player, const GoodsTemplateInfo& goods, int count) override;
  bool checkArena(Player& player, ArenaKind::Kind kind);  // if the player may not use the arena, tells why and returns false
  const std::map<int, int64_t>& holdersOf(ArenaKind::Kind kind);
  Standing& standingOf(int64_t heroId, ArenaKind::Kind kind);
  int boostOf(const Player& player, ArenaKind::Kind kind);
  ArenaRank::Entry opponentAt(ArenaKind::Kind kind, int rank);

  void showInfo(Player& player, ArenaKind::Kind kind);
  void showOpponents(Player& player, ArenaKind::Kind kind);
  // If the player may not fight this opponent, tells why and returns false.
  bool checkOpponent(Player& player, const ArenaFightRequest& request, const ArenaRank::Entry& opponent);
  void fight(Player& player, const ArenaFightRequest& request);
  void rewardFight(Player& player, const ArenaFightRequest& request, bool isWinner);
  void takeRank(const Player& player, ArenaKind::Kind kind, int rank);
  void reportDefeat(int64_t beatenId, const std::string& winnerName, ArenaKind::Kind kind);
  void buyBoost(Player& player, ArenaKind::Kind kind);
  void buyTry(Player& player, ArenaKind::Kind kind);
  Goods awardOf(const Hero& hero, ArenaKind::Kind kind);
  void claimAward(Player& player, ArenaKind::Kind kind);

  PerHero<Standings> standings_{world, "arenas"};
  PerDay<std::map<int, Today>> today_{world, "arenas"};  // by arena
  PerWorld<Holders> holders_{world, "ladders"};
};

}  // namespace sandbox
