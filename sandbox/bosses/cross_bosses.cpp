// The evening event in which everybody fights the same bosses: those monsters whose table rows name the event's map.
#include "data/static/copies/copy_template.h"
#include "data/static/world/monster_template.h"
#include "protocol/world.h"
#include "sandbox/bosses/damages.h"
#include "sandbox/bots/bots.h"
#include "sandbox/chat/talk.h"
#include "sandbox/copies/copies.h"
#include "sandbox/copies/dungeon_bots.h"
#include "sandbox/copies/timed_copy.h"
#include "sandbox/fight/monsters.h"
#include "sandbox/guild/guilds.h"
#include "sandbox/map/sight.h"

namespace sandbox {
namespace {

// Damage lists belong to a run, while the boss a player watches belongs to the player's visit.
// Hits fill the lists, and sendStandings() passes them on every second and after each kill.
class CrossBosses : public TimedCopy {
 public:
  explicit CrossBosses(World& theWorld) : TimedCopy(theWorld, CopyId::CROSSBOSS, {ActivityIconList::CROSSBOSS}) {
    on(MessageType::ALLCROSSBOSS_HURT_INFO, &CrossBosses::sendBosses);
    // Remembers the chosen boss before answering, because sendDamage() reads it from there, now
    // and at each later update.
    on(MessageType::CROSSBOSS_HURT_INFO, [this](Player& player, auto& request) {
      watchedBossIds_[player] = request.monsterId;
      sendDamage(player);
    });
  }

 private:
  using DamagesByBoss = std::map<int, Damages>;  // by the boss's monsterId
  static DamagesByBoss& damagesIn(Run& run) { return dataOf<DamagesByBoss>(run); }

  // Spawns the bosses and then adds bots near the mission's level around the middle of the map.
  // The bots get the side of their guild like players do, but attacksOnlyMonsters keeps them from
  // fighting players of other sides.
  void onBegin(Run& run) override {
    for (auto* row : allTemplates::monsterTemplateList->getMonstersByMapId(run.zone.mapId)) {
      auto& boss = world.monsters.spawn(run.zone, *row, toMapPoint(row->rndPoints));
      world.sendToViewers(boss, MessageType::MAP_MONSTER_INFO_UPDATE, {{world.sight.describe(boss)}});
    }
    for (auto* hero : world.bots.nearLevel(run.mission->needLevel, 3)) {
      MapPoint place = world.randomPointNear(run.zone.ground->middle(), 120, 80);
      world.feature<DungeonBots>().addBot(run.zone, *hero, {.side = sideOf(hero->id), .place = place, .attacksOnlyMonsters = true});
    }
  }

  // Each guild is a side of its own, so its members can attack everybody else. All players without a guild share one side.
  int sideOf(int64_t heroId) {
    // Adding 1 keeps side 1 free for heroes without a guild, provided guild ids start at 1: guild
    // 7 becomes side 8.
    auto* guild = world.feature<Guilds>().findByMember(heroId);
    return guild ? static_cast<int>(guild->id) + 1 : 1;
  }
  // The side is set after the base class has done its part, so the guild's side is the one that
  // remains.
  void onEntering(Run& run, Player& player) override {
    TimedCopy::onEntering(run, player);
    player.side = sideOf(player.id);
  }

  // The hook does not pass the run, so it is looked up through the attacker. Damage by somebody
  // outside a run is not counted.
  void onMonsterHit(Monster& monster, Player& attacker, int damage) override {
    if (auto* run = runOf(attacker)) damagesIn(*run)[monster.row->monsterId].add(attacker, damage);
  }

  void onMonsterSlain(Run& run, Monster& boss, Player& killer) override {
    world.talk.announce(
        {.code = NoticeCode::killedCrossBossInfo, .name = killer.hero.name, .monsterId = boss.row->monsterId, .value = killer.hero.server});
    // The standings go out before the run may end below, while the members can still be found
    // through it.
    sendStandings(run);
    bool areAllDead = std::ranges::none_of(run.zone.monsters, [](auto& entry) { return entry.second.isAlive(); });
    if (areAllDead) copies().endRun(run, Run::won);
  }

  void onRunSecond(Run& run) override { sendStandings(run); }

  void sendStandings(Run& run) {
    for (auto* player : copies().members(run)) {
      sendBosses(*player);
      sendDamage(*player);
    }
  }

  // Names CopyKind explicitly, which bypasses any handling of this moment in TimedCopy.
  void onTimeUp(Run& run) override { CopyKind::onTimeUp(run); }

  void onEnded(Run& run, Player& player) override {
    if (run.state == Run::won) world.showTip(player, "所有首领已被击败，奖励已放入背包");
  }

  // Also answers a client's request directly, so it must cope with a player who is in no run. Dead
  // bosses that are still in the zone stay in the message, marked as not alive.
  void sendBosses(Player& player) {
    if (!runOf(player)) return;
    AllcrossbossHurtInfo message;
    for (auto& [id, boss] : runOf(player)->zone.monsters) message.bosses.push_back({boss.row->monsterId, boss.isAlive(), boss.hp});
    player.send(MessageType::ALLCROSSBOSS_HURT_INFO, message);
  }

  void sendDamage(Player& player) {
    // 0 means that the player has not asked for a boss during this visit, and nothing is sent. A
    // boss that nobody has hit yields an empty list.
    int bossId = watchedBossIds_[player];
    auto* run = runOf(player);
    if (!run || !bossId) return;
    player.send(MessageType::CROSSBOSS_HURT_INFO, {CrossbossHurtInfo::replaces, bossId, damagesIn(*run)[bossId].list()});
  }

  PerVisit<int> watchedBossIds_;  // id of the boss whose damage list the player has requested
};

}  // namespace

void Features::addCrossBosses(World& world) { world.feature<CrossBosses>(); }

}  // namespace sandbox
