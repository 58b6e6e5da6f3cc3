#pragma once
// The costumes and footprints that heroes have collected. All of them add to the hero's stats, worn or not.

#include "protocol/outfits.h"
#include "sandbox/saved_data.h"

namespace sandbox {

class Wardrobes : public Feature {
 public:
  explicit Wardrobes(World& theWorld);
  FashionRecord costumesOf(const Hero& hero);
  FootPrintRecord footPrintsOf(const Hero& hero);
  void changeCareer(const Hero& hero, BaseCareer from, BaseCareer to);  // exchanges the hero's costumes for those of the new career

 private:
  enum Kind { costume, footPrint };
  struct Collected {
    std::array<std::map<int, int>, 2> stars;  // star level by kind and id
    int wornCostume = 0;                      // 0 = none; the worn footprint is stored in Hero
    void fields(auto& io) { io(stars, wornCostume); }
  };

  void activate(Player& player, Kind kind, int id);
  void addStar(Player& player, Kind kind, int id);
  bool payForStar(Player& player, Kind kind, int id, int star);
  void announce(const Player& player, Kind kind, int id, int addedCombat);
  void setWorn(Player& player, Kind kind, int id, bool isWorn);
  void sendCollection(Player& player, Kind kind);

  void equipForTrial(Player& player) override;
  void onLogin(Player& player) override;
  void onDeed(Player& player, const Deed& deed) override;
  UseResult useItem(Player& player, const GoodsTemplateInfo& goods, int count) override;
  void addAttributes(const Hero& hero, Attributes& sum) override;
  void fillFigure(const Hero& hero, FigureRecord& figure) override;

  PerHero<Collected> collected_{world, "wardrobes"};
};

}  // namespace sandbox
