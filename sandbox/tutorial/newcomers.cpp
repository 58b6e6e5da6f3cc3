// What a new hero meets: the welcome with its gifts, and the five copies that each end with a companion.
#include "data/static/copies/copy_id.h"
#include "data/static/copies/copy_template.h"
#include "data/static/goods/category_type.h"
#include "data/static/tasks/welcome_gift.h"
#include "protocol/copies.h"
#include "protocol/system.h"
#include "sandbox/bag/bag.h"
#include "sandbox/copies/copies.h"

namespace sandbox {

namespace {

class Welcome : public Topic {
 public:
  explicit Welcome(World& theWorld) : Topic(theWorld) {
    on(MessageType::WELCOME_AWARD, [this](Player& player) { give(player); });
  }

 private:
  void loggedIn(Player& player) override { player.send(MessageType::WELCOME_AWARD, WelcomeAward{player.hero.welcomed ? 1 : 2}); }

  void give(Player& player) {
    if (!std::exchange(player.hero.welcomed, true)) {
      world.give(player, {boundGold(WelcomeGift::BOUND_GOLD), copper(WelcomeGift::COPPER)});
      strengthenWeapon(player);
    }
    loggedIn(player);
  }

  // It is the one that he has in his hand from the start.
  void strengthenWeapon(Player& player) {
    auto weapon = player.hero.items.find(CategoryType::getEquipPlace(CategoryType::WEAPON));
    if (weapon == player.hero.items.end() || weapon->second.templateId != WelcomeGift::weapon(player.hero.career % 10)) return;
    weapon->second.strengthLevel = std::max(weapon->second.strengthLevel, WelcomeGift::STRENGTH_LEVEL);
    world.bag.tell(player, {weapon->first});
    world.refresh(player);
  }
};

class NewcomerCopies : public CopyKind {
 public:
  explicit NewcomerCopies(World& theWorld) : CopyKind(theWorld, {CopyId::NEWLY.begin(), CopyId::NEWLY.end()}, {.waves = 2}) {}

 private:
  std::vector<Wave> plan(Run& run) override {
    constexpr int TO_ITS_MEN = 5;  // from a boss's number
    int boss = run.mission->bossId, man = boss + TO_ITS_MEN;
    return {{{man}, {man}}, {{man}, {man}, {boss}}};
  }

  // The first ones have a word with the hero: they stand before him, and fight when they are struck.
  MapPoint placeForFoe(Run& run) override {
    if (run.wave > 1) return CopyKind::placeForFoe(run);
    MapPoint hero = copies().members(run).front()->place;
    int row = static_cast<int>(run.foes.size());
    return {hero.x + 150 + 70 * row, hero.y + 50 * row};
  }
  void begin(Run& run) override {
    CopyKind::begin(run);
    for (auto id : run.foes) run.field.monsters.at(static_cast<int>(id)).target = 0;
  }

  // The client hands the companion over only when it has heard of the last wave.
  void slain(Run& run, Monster&, Player& by) override {
    auto* next = missionAt(run.copy.copyId, run.wave + 1);
    if (run.foes.size() > 1 || !next) return;
    run.mission = next;  // a hero who is revived asks for the wave again
    by.send(MessageType::COPY_MJ_INFO, CopyMjInfo{.wave = run.wave + 1, .waves = rule.waves});
  }
};

}  // namespace

template class Listed<Welcome>;
template class Listed<NewcomerCopies>;

}  // namespace sandbox
