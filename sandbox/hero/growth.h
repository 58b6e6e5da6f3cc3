#pragma once
// A hero's levels, stats and skills.
#include "protocol/player.h"
#include "sandbox/topic.h"

struct SkillLearnRequest;

namespace sandbox {

class Growth : public Topic {
 public:
  explicit Growth(World& theWorld);
  void begin(Hero& hero);                 // initialises a new hero
  void raiseTo(Hero& hero, int level);    // in one step, with the skills and equipment of that level
  Powers powers(const Hero& hero) const;  // including what all server features add
  DetailRecord details(const Hero& hero) const;
  SelfRecord self(const Player& player) const;
  void refresh(Player& player);
  void gain(Player& player, int64_t exp);
  void catchUp(Hero& hero);  // corrects a hero whose level now needs more experience than when it was reached
  void showSkills(Player& player);

 private:
  void created(Player& player) override { begin(player.hero); }
  void loggedIn(Player& player) override;
  void addPowers(const Hero& hero, Attributes& attributes) override;
  void outfit(Hero& hero, int category);
  Item newItem(const Hero& hero, int templateId, int count);
  void learn(Player& player, const SkillLearnRequest& request);
};

}  // namespace sandbox
