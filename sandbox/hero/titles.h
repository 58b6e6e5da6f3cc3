#pragma once
// The titles that heroes have won, and the one that each wears. Only the worn title adds to the hero's stats.

#include "sandbox/kept.h"

struct TitleChangeRequest;
struct TitleTemplateInfo;

namespace sandbox {

class Titles : public Topic {
 public:
  explicit Titles(World& theWorld);
  void grant(Player& player, int titleId);  // gives the title for the time in its table row, and notifies the player

 private:
  struct Won {
    std::map<int, int> ends;  // by title id: server time in seconds at which it ends, 0 = never
    int worn = 0;
    void fields(auto& io) { io(ends, worn); }
  };

  void renumber();
  void choose(Player& player, const TitleChangeRequest& request);
  const TitleTemplateInfo* add(Player& player, int titleId);  // nullptr if there is no such title, or the player has it forever
  void fitSex(const Hero& hero);
  void tell(Player& player);
  std::vector<int> wornBy(const Hero& hero);

  void equipForTrial(Player& player) override;
  void loggedIn(Player& player) override;
  void levelled(Player& player, int) override;
  void did(Player& player, const Deed& deed) override;
  void everySecond() override;
  void addPowers(const Hero& hero, Attributes& sum) override;
  void detail(const Hero& hero, DetailRecord& record) override;
  void appear(const Player& player, Appearance& entry) override;

  PerHero<Won> won_{world, "titles"};
};

}  // namespace sandbox
