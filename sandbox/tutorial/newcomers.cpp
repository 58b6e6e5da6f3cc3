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

class Welcome : public Feature {
 public:
  explicit Welcome(World& theWorld) : Feature(theWorld) { on(MessageType::WELCOME_AWARD, &Welcome::giveWelcomeGifts); }

 private:
  void onLogin(Player& player) override { sendWelcome(player); }
  void sendWelcome(Player& player) {
    player.send(MessageType::WELCOME_AWARD, {player.hero.isWelcomed ? WelcomeAward::welcomed : WelcomeAward::notWelcomed});
  }

  void giveWelcomeGifts(Player& player) {
    if (!player.hero.isWelcomed) {
      player.hero.isWelcomed = true;
      world.give(player, {boundGold(WelcomeGift::BOUND_GOLD), copper(WelcomeGift::COPPER)});
      strengthenWeapon(player);
    }
    sendWelcome(player);
  }

  // Strengthens the weapon that the hero has held from the start. Any other weapon stays as it is.
  void strengthenWeapon(Player& player) {
    int slot = CategoryType::getEquipPlace(CategoryType::WEAPON);
    auto* weapon = findIn(player.hero.items, slot);
    if (!weapon || weapon->templateId != WelcomeGift::weapon(player.hero.baseCareer())) return;
    weapon->strengthLevel = std::max(weapon->strengthLevel, WelcomeGift::STRENGTH_LEVEL);
    world.bag.sendSlots(player, {slot});
    world.refreshHero(player);
  }
};

class NewcomerCopies : public CopyKind {
 public:
  explicit NewcomerCopies(World& theWorld) : CopyKind(theWorld, {CopyId::NEWLY.begin(), CopyId::NEWLY.end()}, {.waves = 2}) {}

 private:
  std::vector<Wave> planWaves(Run& run) override {
    constexpr int FOLLOWER_ID_OFFSET = 5;  // from the id of their boss
    int boss = run.mission->bossId;
    int follower = boss + FOLLOWER_ID_OFFSET;
    return {{{follower}, {follower}}, {{follower}, {follower}, {.monsterId = boss, .lives = 2}}};
  }

  // The first enemies talk to the hero, so they stand in front of the hero and fight only when they are attacked.
  MapPoint monsterPlace(Run& run) override {
    if (run.waveNumber > 1) return CopyKind::monsterPlace(run);
    MapPoint hero = copies().members(run).front()->place;
    int row = static_cast<int>(run.waveMonsters.size());
    return {hero.x + 150 + 70 * row, hero.y + 50 * row};
  }
  void onBegin(Run& run) override {
    CopyKind::onBegin(run);
    for (auto id : run.waveMonsters) run.zone.monsters.at(static_cast<int>(id)).targetId = 0;
  }

  // Announces the next wave to the client, which hands over the companion only after the announcement of the final wave.
  void onMonsterSlain(Run& run, Monster&, Player& killer) override {
    auto* next = missionAt(run.copy.copyId, run.waveNumber + 1);
    if (run.waveMonsters.size() > 1 || !next) return;
    run.mission = next;  // when a revived hero's client asks for the wave again, the answer depends on run.mission
    killer.send(MessageType::COPY_MJ_INFO, {.wave = run.waveNumber + 1, .waveCount = options.waves});
  }
};

}  // namespace

void Features::addWelcome(World& world) { world.feature<Welcome>(); }
void Features::addNewcomerCopies(World& world) { world.feature<NewcomerCopies>(); }

}  // namespace sandbox
