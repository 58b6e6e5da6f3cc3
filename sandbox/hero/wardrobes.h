#pragma once
// The costumes and footprints that heroes have collected. All of them add to the hero's stats, worn or not.

#include "protocol/looks.h"
#include "sandbox/kept.h"

namespace sandbox {

class Wardrobes : public Topic {
 public:
  explicit Wardrobes(World& theWorld);
  FashionRecord costumesOf(const Hero& hero);
  FootPrintRecord footPrintsOf(const Hero& hero);
  void changeCareer(const Hero& hero, int from, int to);  // exchanges the hero's costumes for those of the new career

 private:
  enum Kind { costume, footPrint };
  struct Collected {
    std::array<std::map<int, int>, 2> stars;  // star level by kind and id
    int costume = 0;                          // the worn costume; the worn footprint is stored in Hero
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
