#pragma once
// Each hero's home: its hall, its luck tree and the stars for wishes. The homes of bots depend on their level.
#include "data/static/home/home_template.h"
#include "protocol/home.h"
#include "sandbox/saved_data.h"

namespace sandbox {

struct HomeState {  // `unusedText` and `unused` mean nothing; without them, homes that older versions have stored could not be read
  int hallLevel = 1;
  int treeWaterings = 0;         // of the luck tree, since its last harvest
  int friendWaterings = 0;       // those of them that were by friends
  int treeWateredAtSeconds = 0;  // by the tree's owner
  std::string unusedText;
  int stars = 0, unused = 0, starsSinceSeconds = 0;
  std::set<int> lands{1, 2};
  std::map<int, PlantRecord> plants;
  void fields(auto& io) {
    io(hallLevel, treeWaterings, friendWaterings, treeWateredAtSeconds, unusedText, stars, unused, starsSinceSeconds, unusedText, lands,
       plants);
  }
};

class Homes : public Feature {
 public:
  explicit Homes(World& theWorld);
  HomeState& stateOf(const Player& player) { return homes_[player.id]; }
  const HomeTemplateInfo& hall(const Hero& hero);

 private:
  struct Today {
    std::set<int64_t> helpedIds;
    int stars = 0;
    std::set<int> grantedWishes;  // granted wishes, each as pool * 10 + slot
    void fields(auto& io) { io(helpedIds, stars, grantedWishes); }
  };

  void equipForTrial(Player& player) override;
  void onLogin(Player& player) override;
  void onNewDay(Player& player) override { sendHome(player); }
  void sendHome(Player& player);

  void upgradeHall(Player& player);
  void waterTree(Player& player);
  void harvestTree(Player& player);
  void visit(Player& player, const HomeOwner& owner);
  void waterFriendTrees(Player& player, const std::vector<int64_t>& friends);
  bool canHelp(Player& from, int64_t ownerId);
  void sendTree(Player& player);
  void sendHelpedFriends(Player& player);
  HomeRecord describe(const Hero& hero);

  WishUpdateInfo describeStars(const Hero& hero);
  WishAwardList wishAwards(Player& player, int pool);
  void collectStars(Player& player);
  void grantWish(Player& player, const WishRequest& request);

  PerHero<HomeState> homes_{world, "homes"};
  PerDay<Today> today_{world, "homes"};
};

}  // namespace sandbox
