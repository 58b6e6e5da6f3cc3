#pragma once
// The costumes and footprints that heroes have collected. All of them add to the powers, worn or not.

#include "protocol/looks.h"
#include "sandbox/kept.h"

namespace sandbox {

class Wardrobes : public Topic {
 public:
  explicit Wardrobes(World& theWorld);
  FashionRecord costumesOf(const Hero& hero);
  FootPrintRecord footPrintsOf(const Hero& hero);
  void changeCareer(const Hero& hero, int from, int to);  // his costumes are tailored anew

 private:
  enum Kind { costume, footPrint };
  struct Collected {
    std::array<std::map<int, int>, 2> stars;  // by kind and id
    int costume = 0;                          // that is worn; the footprint stands in the hero
    void fields(auto& io) { io(stars, costume); }
  };

  void advance(Player& player, Kind kind, int id, bool activates);
  void putOn(Player& player, Kind kind, int id, bool on);
  void tell(Player& player, Kind kind);

  void equipForTrial(Player& player) override;
  void loggedIn(Player& player) override;
  Use use(Player& player, const GoodsTemplateInfo& goods, int count) override;
  void addPowers(const Hero& hero, Attributes& sum) override;
  void dress(const Hero& hero, FigureRecord& figure) override;

  PerHero<Collected> collected_{world, "wardrobes"};
};

}  // namespace sandbox
