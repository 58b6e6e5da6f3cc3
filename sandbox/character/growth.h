#pragma once
// A hero's levels, stats and skills.
#include "protocol/player.h"
#include "sandbox/feature.h"

struct SkillLearnRequest;

namespace sandbox {

class Growth : public Feature {
 public:
  explicit Growth(World& theWorld);
  void equipNewHero(Hero& hero);          // with skills, money and items
  void raiseTo(Hero& hero, int level);    // in one step, with the skills and equipment of that level
  Powers powers(const Hero& hero) const;  // including what all server features add
  DetailRecord details(const Hero& hero) const;
  SelfRecord self(const Player& player) const;
  void refresh(Player& player);
  void addExperience(Player& player, int64_t exp);
  void repairExperience(Hero& hero);  // if the level or the story now needs more than when the hero was saved
  void sendSkills(Player& player);
  bool canRaiseSkill(const Player& player) const;  // whether level, books and copper suffice for a higher level of a learned skill

 private:
  void onHeroCreated(Player& player) override { equipNewHero(player.hero); }
  void onLogin(Player& player) override;
  void addAttributes(const Hero& hero, Attributes& attributes) override;
  void equipBest(Hero& hero, CategoryType::Category category);  // the highest-level item that the hero may wear
  Item newItem(const Hero& hero, int templateId, int count);
  void learnSkill(Player& player, const SkillLearnRequest& request);
};

}  // namespace sandbox
