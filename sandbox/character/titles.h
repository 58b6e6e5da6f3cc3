#pragma once
// The titles that heroes have won, and the one that each wears. Only the worn title adds to the hero's stats.

#include "sandbox/saved_data.h"

struct TitleChangeRequest;
struct TitleTemplateInfo;

namespace sandbox {

class Titles : public Feature {
 public:
  explicit Titles(World& theWorld);
  void grant(Player& player, int titleId);  // for the time in its table row

 private:
  struct Owned {
    std::map<int, int> endsAtSeconds;  // by title id; 0 = never
    int wornId = 0;                    // 0 = none
    void fields(auto& io) { io(endsAtSeconds, wornId); }
  };

  void renumberOldTitles();
  void wearTitle(Player& player, const TitleChangeRequest& request);
  const TitleTemplateInfo* add(Player& player, int titleId);  // nullptr if there is no such title, or the player has it forever
  void fitTitleToSex(const Hero& hero);
  void sendTitles(Player& player);
  void grantEarnedTitles(Player& player);
  void putOnHomecomingTitle(Player& player);
  void removeExpired(Player& player);
  std::vector<int> wornIds(const Hero& hero);

  void equipForTrial(Player& player) override;
  void onLogin(Player& player) override;
  void onLevelUp(Player& player, int) override { grantEarnedTitles(player); }
  void onDeed(Player& player, const Deed& deed) override;
  void onSecond() override;
  void addAttributes(const Hero& hero, Attributes& sum) override;
  void fillDetails(const Hero& hero, DetailRecord& record) override;
  void fillAppearance(const Player& player, Appearance& entry) override;

  PerHero<Owned> owned_{world, "titles"};
};

}  // namespace sandbox
