// Equips new heroes of the trial server, where players can try everything. Each server feature adds the materials that it needs, in its
// equipForTrial().
#include "data/static/tasks/task_template.h"
#include "sandbox/bag/bag.h"
#include "sandbox/character/growth.h"
#include "sandbox/world.h"

namespace sandbox {

namespace {

class Trial : public Feature {
 public:
  using Feature::Feature;

 private:
  static constexpr int TRIAL_LEVEL = 70, TRIAL_BAG_SIZE = 240, TRIAL_BOUGHT_GOLD = 2000;

  // Runs before equipForTrial(), where server features rely on the hero's level and on room in the bag.
  void onHeroCreated(Player& player) override {
    auto& hero = player.hero;
    if (!hero.isOnTrial()) return;
    world.growth.raiseTo(hero, TRIAL_LEVEL);
    player.level = hero.level;
    hero.bagSize = TRIAL_BAG_SIZE;
    hero.boughtGold = TRIAL_BOUGHT_GOLD;
    hero.isWelcomed = true;
    for (auto& quest : allTemplates::taskTemplateList->getTemplates())
      if (!quest.canRepeat && quest.minLv <= hero.level) hero.quests[quest.taskId].finishedAtSeconds = world.nowSeconds();
  }

  void equipForTrial(Player& player) override {
    world.give(player, {gold(200'000), boundGold(100'000), copper(50'000'000), honour(100'000), prestige(100'000)});
    world.give(player, {contribution(100'000), {VIP_SCORE, 100'000}});
    world.give(player, {{CategoryType::HP_DRUG_IDS.back(), 99}, {CategoryType::SKILL_BOOK, 250}, {CategoryType::speakerId, 20}});
  }
};

}  // namespace

void Features::addTrial(World& world) { world.feature<Trial>(); }

}  // namespace sandbox
