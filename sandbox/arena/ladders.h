#pragma once
// The two arenas. Each is a ladder of 5000 ranks. Whoever defeats an opponent of a better rank takes that rank.

#include "protocol/arena.h"
#include "sandbox/kept.h"

namespace sandbox {

class Ladders : public Topic {
 public:
  explicit Ladders(World& theWorld);
  int placeOf(int kind, int64_t heroId);  // LAST_RANK + 1 for a hero who holds no rank

 private:
  struct Standing {  // of one hero in one arena
    int used = 0, nextTryAt = 0;
    int unused = 0, awardRank = 0;
    bool awardWaits = false;
    int letters = 0;  // awards mailed since the hero last fought in this arena or claimed an award
    void fields(auto& io) { io(used, nextTryAt, unused, unused, awardRank, awardWaits, letters); }
  };
  struct Today {
    int bought = 0, fights = 0;
    void fields(auto& io) { io(bought, fights); }
  };
  struct Standings {
    std::map<int, Standing> byKind;
    void fields(auto& io) { io(byKind); }
  };
  struct Holders {
    std::map<int, std::map<int, int64_t>> byKind;  // hero ids by arena and rank; made-up opponents hold all other ranks
    void fields(auto& io) { io(byKind); }
  };

  void dayBegins() override;
  void newDay(Player& player) override;
  void equipForTrial(Player& player) override;
  void levelled(Player& player, int before) override;
  Use use(Player& player, const GoodsTemplateInfo& goods, int count) override;
  bool admits(Player& player, int kind);
  const std::map<int, int64_t>& ladder(int kind);
  Standing& standing(int64_t heroId, int kind);
  int bonusOf(const Player& player, int kind);
  ArenaRank::Entry entryAt(int kind, int place);

  void showInfo(Player& player, int kind);
  void showOpponents(Player& player, int kind);
  void fight(Player& player, const ArenaFightRequest& request);
  void climb(const Player& player, int kind, int place);
  void buyPower(Player& player, int kind);
  void buyTry(Player& player, int kind);
  Goods awardOf(const Hero& hero, int kind);
  void claim(Player& player, int kind);

  PerHero<Standings> standings_{world, "arenas"};
  PerDay<std::map<int, Today>> today_{world, "arenas"};  // by arena
  PerWorld<Holders> holders_{world, "ladders"};
};

}  // namespace sandbox
