// Bosses with maps of their own. World bosses spawn four times a day, elite bosses an hour after their death. Whoever has dealt the most
// damage or lands the last hit gets all the loot, every other attacker the first three items of it. Bots come to help against the world
// bosses.
#include "data/static/copies/world_boss_template.h"
#include "data/static/world/monster_template.h"
#include "engine/base/text.h"
#include "protocol/daily.h"
#include "sandbox/bosses/damages.h"
#include "sandbox/bots/bots.h"
#include "sandbox/chat/talk.h"
#include "sandbox/copies/dungeon_bots.h"
#include "sandbox/saved_data.h"
#include "sandbox/tasks/quests.h"

namespace sandbox {
namespace {

class WorldBosses : public Feature {
 public:
  explicit WorldBosses(World& theWorld) : Feature(theWorld) {
    on(MessageType::BOSS_UPDATE, &WorldBosses::sendBosses);
    on(MessageType::BOSS_HART_INFO, &WorldBosses::sendDamage);
    on(MessageType::BOSS_ELITE_HART_INFO, &WorldBosses::sendDamage);
  }

 private:
  struct Death {
    ServerTime respawnsAt{};
    int64_t killerId = 0;
    std::string killerName;
    void fields(auto& io) { io(respawnsAt, killerId, killerName); }
  };
  struct Deaths {
    std::map<int, Death> byBoss;
    void fields(auto& io) { io(byBoss); }
  };

  static const WorldBossTemplateInfo* rowOf(const Monster& monster) {
    return allTemplates::worldBossTemplateList->getTemplate(monster.row->monsterId);
  }

  static bool isWorldBoss(const Monster& monster) {
    auto* boss = rowOf(monster);
    return boss && !boss->isJingYin();
  }

  Death deathOf(int bossId) { return valueAt(deaths_.read().byBoss, bossId); }

  ServerTime nextRespawn(const WorldBossTemplateInfo& boss) const {
    if (boss.isJingYin()) return world.now() + World::SECONDS_PER_HOUR;
    for (int hour : WorldBossTemplateInfo::APPEARANCE_HOURS) {
      ServerTime time = world.startOfToday() + hour * World::SECONDS_PER_HOUR;
      if (time > world.now()) return time;
    }
    return world.endOfToday() + WorldBossTemplateInfo::APPEARANCE_HOURS.front() * World::SECONDS_PER_HOUR;
  }

  void onMapCreated(Zone& zone) override {
    constexpr int ATTACK_FACTOR = 2;  // a world boss strikes harder than other monsters of its level
    for (auto& [id, monster] : zone.monsters) {
      if (isWorldBoss(monster)) monster.powers.attack *= ATTACK_FACTOR;
      ServerTime respawnsAt = deathOf(monster.row->monsterId).respawnsAt;
      if (respawnsAt <= world.now()) continue;
      monster.hp = 0;
      monster.respawnsAtMs = secondsSince1970(respawnsAt) * 1000;
    }
  }

  // Brings back a boss that others have killed before a player with a quest for it could strike. It returns only once for the same player
  // before its regular time. Otherwise a player who leaves the map before each death could bring it back, with new loot, again and again.
  void onMapEntered(Player& player) override {
    constexpr int64_t LOADING_MS = 1000;  // the client would lose a text that arrives before it shows the map
    respawnHunted(player, 0);
    world.runAfter(LOADING_MS, [this, id = player.id] {
      auto* arrived = world.player(id);
      if (arrived && arrived->zone && std::ranges::any_of(arrived->zone->monsters, isDeadBoss)) showWayOut(*arrived);
    });
  }

  void respawnHunted(Player& player, int64_t delayMs) {
    for (auto& [id, monster] : player.zone->monsters) {
      int bossId = monster.row->monsterId;
      bool isBackInTime = monster.isAlive() || monster.respawnsAtMs <= world.nowMs + delayMs;
      if (isBackInTime || !rowOf(monster) || !world.quests.isHunting(player, bossId)) continue;
      if (valueAt(returnsAgainAt_.read(player.id), bossId) > world.now()) continue;
      returnsAgainAt_[player.id][bossId] = deathOf(bossId).respawnsAt;
      deaths_->byBoss[bossId].respawnsAt = {};  // keeps the name of the last killer, which the client shows
      monster.respawnsAtMs = world.nowMs + delayMs;
      sendBossesToAll();
    }
  }

  void onMonsterHit(Monster& monster, Player& attacker, int damage) override {
    constexpr int HITS_PER_TARGET = 12;
    if (!rowOf(monster)) return;
    // A world boss turns to another attacker every few seconds, so that nobody has to bear all its blows.
    if (isWorldBoss(monster) && world.randomInt(1, HITS_PER_TARGET) == 1) monster.targetId = attacker.id;
    auto& damages = damages_[monster.row->monsterId];
    bool wasUnhurt = monster.hp + damage == monster.powers.maxHP;
    if (wasUnhurt) damages.resetAll();
    damages.add(attacker, damage);
    changedMapIds_.insert(monster.zone->mapId);
  }

  void onMonsterKilled(Monster& monster, Player& killer) override {
    auto* boss = rowOf(monster);
    if (!boss) return;
    auto& death = deaths_->byBoss[boss->monsterId];
    death = {nextRespawn(*boss), killer.id, killer.hero.name};
    Goods loot;
    for (int64_t item : boss->items) loot.push_back({static_cast<int>(item), 1});
    world.talk.announce({.code = boss->isJingYin() ? NoticeCode::jingyinBossKiller : NoticeCode::worldBossBeKill,
                         .name = killer.hero.name,
                         .monsterId = boss->monsterId,
                         .goods = rareOf(loot)});
    monster.respawnsAtMs = secondsSince1970(death.respawnsAt) * 1000;
    rewardAttackers(monster, killer, loot);
    sendBossesToAll();
    // The first time follows the last words that some bosses speak, see boss_moves.cpp. A window, or a fallen hero's defeat, may cover it.
    for (int64_t delayMs : {5000, 15'000, 30'000, 60'000, 120'000, 240'000})
      world.runAfter(delayMs, [this, bossId = boss->monsterId, mapId = monster.zone->mapId] {
        bool isStillDead = deathOf(bossId).respawnsAt > world.now();  // see respawnHunted()
        if (!isStillDead) return;
        for (auto* player : world.onlinePlayers())
          if (player->zone && player->zone->mapId == mapId) showWayOut(*player);
      });
  }

  // The map of a boss hides the list of quests, which otherwise tells a player where to go next.
  static void showWayOut(Player& player) {
    constexpr int WAY_OUT_TEXT_ID = 720190;
    player.send(MessageType::SCENE_WORD_SHOW, {.textId = WAY_OUT_TEXT_ID});
  }

  static bool isDeadBoss(const std::pair<const int64_t, Monster>& entry) { return rowOf(entry.second) && !entry.second.isAlive(); }

  void rewardAttackers(const Monster& boss, const Player& killer, const Goods& loot) {
    constexpr size_t SMALLER_LOOT_ITEM_COUNT = 3;
    Goods smallerLoot = loot;
    smallerLoot.resize(std::min(loot.size(), SMALLER_LOOT_ITEM_COUNT));
    auto attackers = damages_[boss.row->monsterId].list();
    int64_t mostDamage = 0;
    for (auto& attacker : attackers) mostDamage = std::max<int64_t>(mostDamage, attacker.heartHp);
    auto reportKill = [&](Player& player) { world.reportDeed(player, {Deed::monsterKilledByMate, 1, boss.row->monsterId}); };
    for (auto& attacker : attackers) {
      if (attacker.heartHp == 0 || attacker.id >= FIRST_BOT_ID) continue;
      bool hasDealtMost = attacker.heartHp == mostDamage;
      bool getsAll = attacker.id == killer.id || hasDealtMost;
      auto& goods = getsAll ? loot : smallerLoot;
      if (auto* player = world.player(attacker.id)) {
        world.give(*player, goods);
        int64_t percent = std::clamp<int64_t>(attacker.heartHp * 100 / boss.powers.maxHP, 1, 100);
        const char* reason = getsAll && !hasDealtMost ? "并打出最后一击，" : "";
        world.showTip(*player, formatText("你造成了%s%%的伤害，%s获得%s掉落", percent, reason, getsAll ? "全部" : "部分"));
        if (player->zone != boss.zone) reportKill(*player);
        if (player != &killer) world.reportDeed(*player, {Deed::bossKilled, 1, boss.row->monsterId});
      } else world.mail(attacker.id, {"首领奖励", "你参与讨伐的" + boss.row->name + "已被击败。", goods});
    }
    // The kill counts for everybody on the map. Otherwise the boss would return, with new loot for the attackers, for as long as a hero who
    // hunts it only watches.
    for (auto* player : world.onlinePlayers())
      if (player->zone == boss.zone && player != &killer) reportKill(*player);
  }

  void onSecond() override {
    constexpr int64_t HUNTED_RESPAWN_DELAY_MS = 6000;
    for (auto* player : world.onlinePlayers()) {
      if (!player->zone) continue;
      if (changedMapIds_.contains(player->zone->mapId)) sendDamage(*player);
      respawnHunted(*player, HUNTED_RESPAWN_DELAY_MS);
    }
    changedMapIds_.clear();
    for (auto& [bossId, damages] : damages_) damages.removeReset();
    updateHelpers();
    ServerTime previousCheck = std::exchange(checkedAt_, world.now());
    if (previousCheck == ServerTime::never) return;  // the first second
    bool hasRespawned = false;
    for (auto& [bossId, death] : deaths_.read().byBoss) {
      if (death.respawnsAt <= previousCheck || death.respawnsAt > checkedAt_) continue;
      damages_[bossId].resetAll();
      hasRespawned = true;
    }
    announceRespawns(previousCheck);
    if (!hasRespawned) return;
    for (auto* player : world.onlinePlayers()) sendDamage(*player);
    sendBossesToAll();
  }

  // Bots help against a world boss for as long as it lives and somebody is on its map.
  void updateHelpers() {
    std::set<Zone*> zones;
    for (auto* player : world.onlinePlayers())
      if (player->zone && std::ranges::any_of(player->zone->monsters, isLivingWorldBoss)) zones.insert(player->zone);
    for (auto* zone : zones)
      if (!helpedZones_.contains(zone)) addHelpers(*zone);
    for (auto* zone : helpedZones_)
      if (!zones.contains(zone)) world.feature<DungeonBots>().dismissAll(*zone);
    helpedZones_ = zones;
  }

  static bool isLivingWorldBoss(const std::pair<const int64_t, Monster>& entry) {
    return entry.second.isAlive() && isWorldBoss(entry.second);
  }

  void addHelpers(Zone& zone) {
    constexpr MapPoint OFFSETS[] = {{190, -90}, {190, 90}, {-190, -90}, {-190, 90}};  // so far apart that all names can be read
    auto& boss = std::ranges::find_if(zone.monsters, isLivingWorldBoss)->second;
    auto helpers = world.bots.nearLevel(boss.level, std::size(OFFSETS));
    for (size_t i = 0; i < helpers.size(); ++i) {
      MapPoint place{boss.home.x + OFFSETS[i].x, boss.home.y + OFFSETS[i].y};
      world.feature<DungeonBots>().addBot(zone, *helpers[i], {.place = place, .attacksOnlyMonsters = true});
    }
  }

  // World bosses return together, so one message announces them all: ten and five minutes before, and when they return. Each elite boss has
  // a message of its own, sent when it returns.
  void announceRespawns(ServerTime previousCheck) {
    auto respawnsIn = [&](int seconds, bool isElite) {
      return [=, this](auto& entry) {
        ServerTime announcedAt = entry.second.respawnsAt - seconds;
        auto* boss = allTemplates::worldBossTemplateList->getTemplate(entry.first);
        return boss && boss->isJingYin() == isElite && announcedAt > previousCheck && announcedAt <= checkedAt_;
      };
    };
    auto& deaths = deaths_.read().byBoss;
    for (auto [minutes, code] :
         {std::pair{0, NoticeCode::worldBossFlesh}, {5, NoticeCode::worldBossInFive}, {10, NoticeCode::worldBossInTen}})
      if (std::ranges::any_of(deaths, respawnsIn(minutes * 60, false))) {
        world.talk.announce({.code = code});
        break;
      }
    for (auto& entry : deaths)
      if (respawnsIn(0, true)(entry)) world.talk.announce({.code = NoticeCode::jingyinBossFlesh, .monsterId = entry.first});
  }

  void sendBossesToAll() {
    for (auto* player : world.onlinePlayers()) sendBosses(*player);
  }

  void sendBosses(Player& player) {
    BossUpdate worldBosses, eliteBosses;
    for (auto& boss : allTemplates::worldBossTemplateList->getTemplates()) {
      auto death = deathOf(boss.monsterId);
      bool isAlive = death.respawnsAt <= world.now();
      if (boss.isJingYin())
        eliteBosses.bosses.push_back(
            {boss.monsterId, isAlive ? 0 : static_cast<int>(secondsSince1970(death.respawnsAt)), death.killerId, death.killerName});
      else worldBosses.bosses.push_back({boss.monsterId, isAlive, death.killerId, death.killerName});
    }
    player.send(MessageType::BOSS_UPDATE, worldBosses);
    if (!eliteBosses.bosses.empty()) player.send(MessageType::BOSS_UPDATE, eliteBosses);
  }

  void sendDamage(Player& player) {
    if (!player.zone) return;
    for (auto& [id, monster] : player.zone->monsters) {
      auto* boss = rowOf(monster);
      if (!boss) continue;
      auto damages = damages_[boss->monsterId].list();
      if (boss->isJingYin()) player.send(MessageType::BOSS_ELITE_HART_INFO, {monster.powers.maxHP, damages});
      else player.send(MessageType::BOSS_HART_INFO, {monster.powers.maxHP, deathOf(boss->monsterId).killerName, FIRST_SERVER, damages});
    }
  }

  PerWorld<Deaths> deaths_{world, "worldBosses"};
  // By boss id, for bosses that have returned for this hero: the regular time before which they do not do so again.
  PerHero<std::map<int, ServerTime>> returnsAgainAt_{world, "huntedBosses"};
  std::map<int, Damages> damages_;  // by monster id of the boss
  std::set<int> changedMapIds_;     // ids of maps whose damage lists have to be sent
  std::set<Zone*> helpedZones_;     // maps on which bots help
  ServerTime checkedAt_{};
};

}  // namespace

void Features::addWorldBosses(World& world) { world.feature<WorldBosses>(); }

}  // namespace sandbox
