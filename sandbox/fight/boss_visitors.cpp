#include "sandbox/fight/boss_visitors.h"

#include "data/static/world/map_template.h"
#include "data/static/world/monster_template.h"
#include "protocol/daily.h"
#include "protocol/fight.h"
#include "sandbox/fight/boss_scripts.h"
#include "sandbox/fight/fight.h"
#include "sandbox/map/travel.h"
#include "sandbox/server/store.h"

namespace sandbox {

bool BossVisitors::restoreWounds(Monster& boss, const Player& enemy) {
  int lastHp = valueAt(lastHp_.read(enemy.id), boss.row->monsterId);
  if (lastHp == 0 || lastHp >= boss.hp) return false;
  boss.hp = lastHp;
  world.sendToViewers(boss, MessageType::TARGET_UPDATE_BLOOD, {boss.kind, boss.id, false, boss.hp});
  return true;
}

// Whoever is felled while only watching keeps the deeper wounds of an earlier fight.
void BossVisitors::rememberWounds(const Player& player, const Monster& boss) {
  int& lastHp = lastHp_[player.id][boss.row->monsterId];
  lastHp = lastHp == 0 ? boss.hp : std::min(lastHp, boss.hp);
}

// Dungeons decide themselves where heroes revive, also those on a public map.
static bool isInDungeon(const Player& player) { return player.hero.backMapId != 0; }

void BossVisitors::onPlayerDied(Player& player, Fighter& killer) {
  constexpr int REVIVAL_DISTANCE = 450;
  if (!player.session || isInDungeon(player)) return;
  player.revivalPlace.reset();  // of an earlier death after which the player revived in place
  for (auto& [id, monster] : player.zone->monsters) {
    bool hasFelled = &monster == &killer || monster.targetId == player.id;  // a move may also hit others than its target
    if (!hasFelled || !monster.battle.has_value()) continue;
    // Everybody fights the same world boss, so it recovers.
    if (!MapTemplateList::isWorldBossMap(monster.zone->mapId)) rememberWounds(player, monster);
    MapPoint entry = world.travel.arrivalPlace(*player.zone);
    double ratio = std::min(1.0, REVIVAL_DISTANCE / std::max(1.0, distance(monster.home, entry)));
    player.revivalPlace = pointBetween(monster.home, entry, ratio);
  }
}

// Says how to escape the moves with which the next fight begins, because it goes on in the stage that the boss has reached.
static int adviceAgainst(const Monster& victor, int lastHp) {
  constexpr int LEAVE_RINGS_TEXT_ID = 720100, RUN_TO_BOSS_TEXT_ID = 720105, RUN_TO_LAMP_TEXT_ID = 720106;
  int textId = LEAVE_RINGS_TEXT_ID;
  auto* script = findBossScript(victor.row->monsterId);
  if (!script) return textId;
  for (auto& stage : script->stages) {
    bool isStorm = stage.move && stage.move->kind == BossMove::storm;
    if (isStorm && stage.isReached(lastHp, victor.powers.maxHP)) textId = stage.move->refugeId ? RUN_TO_LAMP_TEXT_ID : RUN_TO_BOSS_TEXT_ID;
  }
  return textId;
}

void BossVisitors::onMapEntered(Player& player) {
  constexpr int ON_ARRIVAL_TEXT_ID = 720101;
  if (isInDungeon(player)) return;
  bool isRevived = player.revivalPlace.has_value();
  player.revivalPlace.reset();
  auto& lastHp = lastHp_.read(player.id);
  auto victor = std::ranges::find_if(player.zone->monsters, [&](auto& entry) { return lastHp.contains(entry.second.row->monsterId); });
  if (isRevived && victor != player.zone->monsters.end())
    return advise(player, adviceAgainst(victor->second, lastHp.at(victor->second.row->monsterId)));
  if (Fight::isBossMap(*player.zone)) advise(player, ON_ARRIVAL_TEXT_ID);
}

// Waits until the client shows the map, because the window of the defeat would cover the advice, and the new map would remove it. Says
// nothing if others have killed the boss.
void BossVisitors::advise(const Player& player, int textId) {
  constexpr int64_t DELAY_MS = 1000;
  world.runAfter(DELAY_MS, [this, id = player.id, textId] {
    auto isLivingBoss = [](auto& entry) { return entry.second.row->isBoss && entry.second.isAlive(); };
    auto* advised = world.player(id);
    if (advised && advised->zone && std::ranges::any_of(advised->zone->monsters, isLivingBoss))
      advised->send(MessageType::SCENE_WORD_SHOW, {.textId = textId});
  });
}

// Everybody fights the same elite boss, so its successor has no wounds for anybody.
void BossVisitors::onMonsterKilled(Monster& monster, Player&) {
  if (!MapTemplateList::isJingyinBossMap(monster.zone->mapId)) return;
  for (int64_t id : world.store.heroIds())
    if (lastHp_.read(id).contains(monster.row->monsterId)) lastHp_[id].erase(monster.row->monsterId);
}

void BossVisitors::onDeed(Player& player, const Deed& deed) {
  bool isKill = deed.kind == Deed::monsterKilled || deed.kind == Deed::monsterKilledByMate;
  int monsterId = static_cast<int>(deed.objectId);
  if (isKill && lastHp_.read(player.id).contains(monsterId)) lastHp_[player.id].erase(monsterId);
}

void Features::addBossVisitors(World& world) { world.feature<BossVisitors>(); }

}  // namespace sandbox
