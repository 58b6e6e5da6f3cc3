#pragma once
// Each hero's home: its hall, its luck tree and the stars for wishes. The homes of bots depend on their level.
#include "data/static/home/home_template.h"
#include "protocol/home.h"
#include "sandbox/kept.h"

namespace sandbox {

struct KeptHome {  // `unusedSet` and `unused` mean nothing; without them, homes that older versions have stored could not be read
  int hallLevel = 1;
  // The luck tree: waterings since its last harvest, how many of them were by friends, and when its owner last watered it (seconds).
  int waterings = 0, helps = 0, wateredAt = 0;
  std::string unusedSet;
  int stars = 0, unused = 0, starsSince = 0;
  std::set<int> lands{1, 2};
  std::map<int, PlantRecord> plants;
  void fields(auto& io) { io(hallLevel, waterings, helps, wateredAt, unusedSet, stars, unused, starsSince, unusedSet, lands, plants); }
};

class Homes : public Topic {
 public:
  explicit Homes(World& theWorld);
  KeptHome& of(const Player& player) { return homes_[player.id]; }
  const HomeTemplateInfo& hall(const Hero& hero);

 private:
  struct Today {
    std::set<int64_t> helped;
    int stars = 0;
    std::set<int> wished;  // granted wishes, each as pool * 10 + slot
    void fields(auto& io) { io(helped, stars, wished); }
  };

  void equipForTrial(Player& player) override;
  void loggedIn(Player& player) override;
  void newDay(Player& player) override { loggedIn(player); }

  void upgrade(Player& player);
  void water(Player& player);
  void harvestTree(Player& player);
  void visit(Player& player, const HomeOwner& owner);
  void help(Player& player, const std::vector<int64_t>& friends);
  bool takesHelp(Player& from, int64_t ownerId);
  void tellTree(Player& player);
  void tellHelped(Player& player);
  HomeRecord describe(const Hero& hero);

  WishUpdateInfo starsOf(const Hero& hero);
  WishAwardList awardsOf(Player& player, int pool);
  void collectStars(Player& player);
  void wish(Player& player, const WishRequest& request);

  PerHero<KeptHome> homes_{world, "homes"};
  PerDay<Today> today_{world, "homes"};
};

}  // namespace sandbox
