// Demon dungeons with a special mechanic. Dungeons with the same king have the same mechanic.
#include "data/static/copies/copy_template.h"
#include "data/static/hero/skill_template.h"
#include "data/static/world/monster_template.h"
#include "protocol/fight.h"
#include "sandbox/bots/bots.h"
#include "sandbox/copies/demons.h"
#include "sandbox/copies/dungeon_bots.h"
#include "sandbox/fight/fight.h"
#include "sandbox/fight/monsters.h"
#include "sandbox/map/sight.h"

namespace sandbox {
namespace {

// Skeletons come in swarms. Each falls apart at the first hit, and its own hits hardly hurt.
class SkeletonSwarm : public Demons {
 public:
  explicit SkeletonSwarm(World& theWorld)
      : Demons(theWorld, {20002, 20010}, {.waves = 3, .minionId = SKELETON_ID, .minionsPerWave = 10, .bossLives = KING_LIVES}, 720020) {}

 private:
  static constexpr int SKELETON_ID = 20021;

  std::vector<Wave> planWaves(Run& run) override {
    auto waves = Demons::planWaves(run);
    for (auto& wave : waves)
      for (auto& foe : wave) foe.isHarmless = foe.monsterId == SKELETON_ID;
    return waves;
  }

  MapPoint monsterPlace(Run& run) override { return world.randomPointNear(fromMiddle(run, {240, 0}), 100, 170); }

  void onRunSecond(Run& run) override {
    for (auto& [id, monster] : run.zone.monsters)
      if (monster.row->monsterId == SKELETON_ID && monster.isAlive() && !monster.targetId) monster.targetId = run.members.front();
  }
};

// Whoever breaks a jar of oil burns all demons around it. Auto-fight leaves the jars alone.
class OilCave : public Demons {
 public:
  explicit OilCave(World& theWorld)
      : Demons(theWorld, {20003, 20014}, {.waves = 2, .minionId = GUARD_ID, .minionsPerWave = 3, .bossLives = KING_LIVES}, 720030) {}

 private:
  static constexpr int GUARD_ID = 20022, JAR_ID = 20023;

  std::vector<Wave> planWaves(Run& run) override {
    auto waves = Demons::planWaves(run);
    for (auto& wave : waves)
      for (auto& foe : wave)
        if (foe.monsterId == GUARD_ID) foe.lives = 2;
    return waves;
  }

  void onBegin(Run& run) override {
    Demons::onBegin(run);
    for (MapPoint offset : {MapPoint{-380, -60}, {-80, -215}, {130, -200}}) spawnThing(run, JAR_ID, fromMiddle(run, offset));
  }

  void onMonsterSlain(Run&, Monster& monster, Player& killer) override {
    constexpr int64_t FUSE_MS = 300;
    if (monster.row->monsterId != JAR_ID) return;
    world.runAfter(FUSE_MS, [this, killerId = killer.id, place = monster.place] {
      auto* player = world.player(killerId);
      auto* run = player ? runOf(*player) : nullptr;
      if (run && run->state == Run::running) explode(*run, *player, place);
    });
  }

  void explode(Run& run, Player& player, MapPoint place) {
    constexpr int RADIUS = 330, FIRE_SKILL_ID = 205, FIRE_LEVEL = 18;  // as much damage as four to five blows
    std::vector<Fighter*> burned;
    for (auto& [id, monster] : run.zone.monsters)
      if (monster.isAlive() && monster.row->monsterId != JAR_ID && distance(monster.place, place) < RADIUS) burned.push_back(&monster);
    auto* fire = allTemplates::skillTemplateList->getTemplate(FIRE_SKILL_ID);
    if (fire && !burned.empty()) world.fight.strike({player, *fire, FIRE_LEVEL}, burned, place);
  }
};

// Bears come without end until the snowstorm is over, which every slain bear shortens. Then the king comes alone.
class Snowstorm : public Demons {
 public:
  explicit Snowstorm(World& theWorld) : Demons(theWorld, {20004}, {.waves = 0, .bossLives = KING_LIVES}, 720040) {}

 private:
  static constexpr int BEAR_ID = 20024, MAX_BEARS = 4, STORM_SECONDS = 60, SECONDS_PER_BEAR = 2, STORM_IS_OVER_TEXT_ID = 720041;
  static constexpr int SNOW_BUFF_ID = 20004;  // shows falling snow around the player, and does nothing else

  static bool isStorming(const Run& run) { return run.waves.empty(); }

  void onBegin(Run& run) override {
    run.totalCount = 1;  // the king
    run.leftCount = run.totalCount;
    copies().sendToMembers(run, MessageType::COPY_MONSTER_COUNT, {run.leftCount, run.totalCount});
    copies().setClock(run, STORM_SECONDS);
  }

  void onArrival(Run& run, Player& player) override {
    if (!isStorming(run)) return;
    Demons::onArrival(run, player);
    showSnow(player, true);
  }

  void onRunSecond(Run& run) override {
    auto isAlive = [](auto& entry) { return entry.second.isAlive(); };
    if (!isStorming(run) || std::ranges::count_if(run.zone.monsters, isAlive) >= MAX_BEARS) return;
    int side = world.randomInt(0, 1) ? 1 : -1;
    spawnHunter(run, BEAR_ID, world.randomPointNear(fromMiddle(run, {side * 380, 0}), 40, 200));
  }

  void onMonsterSlain(Run& run, Monster&, Player&) override {
    if (isStorming(run)) copies().setClock(run, std::max(1, world.secondsUntil(run.endsAt) - SECONDS_PER_BEAR));
  }

  void onTimeUp(Run& run) override {
    if (!isStorming(run)) return Demons::onTimeUp(run);
    removeAll(run, BEAR_ID);
    for (auto* player : copies().members(run)) showSnow(*player, false);
    copies().startWaves(run, {{{.monsterId = run.mission->bossId, .lives = options.bossLives}}});
    copies().setClock(run, run.copy.copyTime);
    announce(run, STORM_IS_OVER_TEXT_ID);
  }

  void showSnow(const Player& player, bool isFalling) {
    world.sendToViewers(player, MessageType::BUFF_UPDATE, {player.kind, player.id, {{SNOW_BUFF_ID, isFalling}}});
  }
};

// A king who hides somewhere else whenever he has lost another third of his health.
class HidingKing : public Demons {
 protected:
  using Demons::Demons;
  virtual MapPoint hide(Run& run, MapPoint previousPlace) = 0;  // returns the place where the king appears again

  void moveKing(Run& run) {
    if (auto* king = kingOf(run)) moveKing(run, hide(run, king->place));
  }

  void moveKing(Run& run, MapPoint place) {
    auto* king = kingOf(run);
    auto& successor = *copies().spawn(run, {run.mission->bossId}, place);
    successor.powers = king->powers;
    successor.hp = king->hp;
    // Again, because spawn() has told the clients of another health.
    world.sendToViewers(successor, MessageType::MAP_MONSTER_INFO_UPDATE, {{world.sight.describe(successor)}});
    run.waveMonsters = {successor.id};
    world.monsters.remove(run.zone, static_cast<int>(king->id));
  }

  static Monster* kingOf(Run& run) {  // nullptr if the tables name no king for the dungeon
    return run.waveMonsters.empty() ? nullptr : &run.zone.monsters.at(static_cast<int>(*run.waveMonsters.begin()));
  }

 private:
  struct Hiding {
    int hp = 0;       // the king's health when he last hid
    int seconds = 0;  // since then, while the hero could have followed and did not
  };

  virtual void onNotFound(Run&) {}  // nobody has followed the king

  void onRunSecond(Run& run) override {
    constexpr int MAX_HIDING_SECONDS = 10;
    auto* king = kingOf(run);
    if (!king) return;
    auto& hiding = dataOf<Hiding>(run);
    if (hiding.hp == 0) hiding.hp = king->powers.maxHP;
    auto& hero = *copies().members(run).front();
    bool isNotFollowed = !king->targetId && hero.isAlive() && hero.isOnMap;
    hiding.seconds = isNotFollowed ? hiding.seconds + 1 : 0;
    if (hiding.seconds >= MAX_HIDING_SECONDS) return onNotFound(run);
    bool isBusy = world.monsters.isHeldStill(*king);  // he ends the blow that he has announced, and a dazed king cannot flee
    if (isBusy || king->hp > hiding.hp - king->powers.maxHP / 3) return;
    hiding = {king->hp};
    moveKing(run);
  }
};

// The king dives to the other shore. His brood covers his escape. If nobody follows him, he comes back.
class DivingKing : public HidingKing {
 public:
  explicit DivingKing(World& theWorld) : HidingKing(theWorld, {20005, 20012}, {.bossLives = KING_LIVES}, 720050) {}

 private:
  static constexpr int BROOD_ID = 20025, BROOD_SIZE = 3, KING_IS_LEFT_TEXT_ID = 720051, KING_IS_RIGHT_TEXT_ID = 720052;

  MapPoint hide(Run& run, MapPoint previousPlace) override {
    for (int i = 0; i < BROOD_SIZE; ++i) spawnHunter(run, BROOD_ID, world.randomPointNear(previousPlace, 60, 60));
    bool wasOnLeftShore = previousPlace.x < run.zone.ground->middle().x;
    announce(run, wasOnLeftShore ? KING_IS_RIGHT_TEXT_ID : KING_IS_LEFT_TEXT_ID);
    return fromMiddle(run, {wasOnLeftShore ? 420 : -420, world.randomInt(-140, 140)});
  }

  void onMonsterSlain(Run& run, Monster& monster, Player&) override {
    if (&monster == kingOf(run)) removeAll(run, BROOD_ID);
  }

  void onNotFound(Run& run) override {
    auto& hero = *copies().members(run).front();
    moveKing(run, world.randomPointNear(hero.place, 100, 60));  // he dives, because he would not find a way around the water
    kingOf(run)->targetId = hero.id;
  }
};

// The king stands among illusions. Whoever hits one of them lets out a moth.
class FoxIllusions : public HidingKing {
 public:
  explicit FoxIllusions(World& theWorld) : HidingKing(theWorld, {20006, 20011}, {.bossLives = KING_LIVES}, HINT_ID) {}

 private:
  static constexpr int ILLUSION_ID = 20026, MOTH_ID = 20027, HINT_ID = 720060;

  void onBegin(Run& run) override {
    HidingKing::onBegin(run);
    moveKing(run);
  }

  MapPoint hide(Run& run, MapPoint) override {
    removeAll(run, ILLUSION_ID);
    announce(run, HINT_ID);
    std::vector<MapPoint> offsets{{-350, 0}, {-280, -150}, {-60, -160}, {40, -10}, {-60, 120}};
    std::ranges::shuffle(offsets, world.random);
    MapPoint kingsPlace = fromMiddle(run, offsets.back());
    offsets.pop_back();
    for (MapPoint offset : offsets) spawnThing(run, ILLUSION_ID, fromMiddle(run, offset));
    return kingsPlace;
  }

  void onMonsterSlain(Run& run, Monster& monster, Player&) override {
    if (monster.row->monsterId == ILLUSION_ID) spawnHunter(run, MOTH_ID, monster.place);
    if (&monster != kingOf(run)) return;
    for (int followerId : {ILLUSION_ID, MOTH_ID}) removeAll(run, followerId);
  }
};

// Stones hold heroes captive. Each broken stone frees a hero, who helps against the king.
class Captives : public Demons {
 public:
  explicit Captives(World& theWorld)
      : Demons(theWorld, {20007, 20013}, {.waves = 2, .minionId = GHOST_ID, .minionsPerWave = 4, .bossLives = 2 * KING_LIVES}, 720070) {}

 private:
  static constexpr int STONE_ID = 20028, HERO_IS_FREE_TEXT_ID = 720071;

  // The stones belong to the first wave, so that all heroes are free when the king comes.
  void onBegin(Run& run) override {
    Demons::onBegin(run);
    for (MapPoint offset : {MapPoint{-360, -70}, {0, -150}, {30, 60}}) {
      auto* stone = spawnThing(run, STONE_ID, fromMiddle(run, offset));
      if (!stone) continue;
      run.waveMonsters.insert(stone->id);
      ++run.leftCount;
      ++run.totalCount;
    }
  }

  void onMonsterSlain(Run& run, Monster& monster, Player&) override {
    if (monster.row->monsterId != STONE_ID) return;
    auto* hero = world.bots.rivalsOf(copies().members(run).front()->hero, 1).front();
    world.feature<DungeonBots>().addBot(run.zone, *hero, {.place = monster.place, .attacksOnlyMonsters = true});
    announce(run, HERO_IS_FREE_TEXT_ID);
  }
};

}  // namespace

void Features::addSkeletonSwarm(World& world) { world.feature<SkeletonSwarm>(); }
void Features::addOilCave(World& world) { world.feature<OilCave>(); }
void Features::addSnowstorm(World& world) { world.feature<Snowstorm>(); }
void Features::addDivingKing(World& world) { world.feature<DivingKing>(); }
void Features::addFoxIllusions(World& world) { world.feature<FoxIllusions>(); }
void Features::addCaptives(World& world) { world.feature<Captives>(); }

}  // namespace sandbox
