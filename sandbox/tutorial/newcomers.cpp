// The start of a new hero: the welcome with its gifts, and five dungeons that each end with a new companion.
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

  // Strengthens the weapon that the hero has held from the start. Any other weapon stays as it is.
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
    constexpr int TO_ITS_MEN = 5;  // the id of a boss's followers is the boss's id plus this
    int boss = run.mission->bossId, man = boss + TO_ITS_MEN;
    return {{{man}, {man}}, {{man}, {man}, {boss}}};
  }

  // The first enemies talk to the hero, so they stand in front of the hero and fight only when they are attacked.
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

  // Announces the next wave to the client, which hands over the companion only after the announcement of the final wave.
  void slain(Run& run, Monster&, Player& by) override {
    auto* next = missionAt(run.copy.copyId, run.wave + 1);
    if (run.foes.size() > 1 || !next) return;
    run.mission = next;  // when a revived hero's client asks for the wave again, the answer depends on run.mission
    by.send(MessageType::COPY_MJ_INFO, CopyMjInfo{.wave = run.wave + 1, .waves = rule.waves});
  }
};

}  // namespace

template class Listed<Welcome>;
template class Listed<NewcomerCopies>;

}  // namespace sandbox
