// What happens inside a dungeon: waves, the clock, gains and the end.
#include "data/model/hero/self_player_info.h"
#include "data/static/copies/copy_template.h"
#include "data/static/world/monster_template.h"
#include "sandbox/bots/bots.h"
#include "sandbox/copies/copies.h"
#include "sandbox/fight/monsters.h"
#include "sandbox/map/sight.h"

namespace sandbox {

namespace {
constexpr int HITS_PER_MINION = 3, HITS_PER_BOSS = 14;  // by an average hero of the monster's level, until the monster dies
constexpr int HITS_PER_HERO = 40;                       // by a minion, until an average hero dies; a boss hits twice as hard
constexpr int VICTORY_STAY_SECONDS = 60, EVENT_STAY_SECONDS = 20, DEFEAT_STAY_SECONDS = 5;
constexpr int COPPER_PURSE_ID = 708001, COPPER_PER_PURSE = 100;  // the list of drops shows copper as purses
}  // namespace

void Copies::registerPanelRequests() {
  auto answer = [this](auto type, auto makeRecord) {
    on(type, [this, type, makeRecord](Player& player) {
      if (auto* run = runOf(player)) player.send(type, makeRecord(*run, player));
    });
  };
  answer(MessageType::COPY_TIME_INFO, [this](Run& run, Player&) { return clockOf(run); });
  answer(MessageType::COPY_MONSTER_COUNT, [](Run& run, Player&) { return CopyMonsterCount{run.leftCount, run.totalCount}; });
  answer(MessageType::COPY_MJ_INFO, [this](Run& run, Player& player) { return wavesOf(run, player); });
  answer(MessageType::COPY_DROP_INFO, [this](Run& run, Player& player) { return dropsOf(run, player); });
  answer(MessageType::COPY_TIMEUPDATE,
         [this](Run& run, Player&) { return CopyTimeupdate{run.waveNumber, run.leftCount, run.totalCount, clockOf(run).left}; });
  on(MessageType::COPY_ZHUANGPAN, &Copies::claimWheel);
}

CopyTimeInfo Copies::clockOf(const Run& run) const { return {std::max(0, world.secondsUntil(run.endsAt)), run.copy.copyTime}; }

CopyMjInfo Copies::wavesOf(Run& run, const Player& player) const {
  auto& tally = run.tallies[player.id];
  return {run.copy.missionIdToIndex(run.mission->missionId), static_cast<int>(run.copy.missions.size()), tally.exp, tally.copper};
}

CopyDropInfo Copies::dropsOf(Run& run, const Player& player) const {
  auto& tally = run.tallies[player.id];
  Goods goods = tally.goods;
  goods.insert(goods.begin(), {COPPER_PURSE_ID, tally.copper / COPPER_PER_PURSE});
  return {countsOf(goods), tally.exp};
}

void Copies::onMapEntered(Player& player) {
  if (!runByHeroId_.contains(player.id)) return bringBackDisconnected(player);
  auto& run = *runByHeroId_.at(player.id);
  if (player.zone != &run.zone) return leave(player);  // another server feature has sent the player elsewhere
  if (run.state == Run::waiting) {
    run.state = Run::running;
    run.beganAt = world.now();
    if (run.copy.copyTime > 0) setClock(run, run.copy.copyTime);
    run.kind.onBegin(run);
  }
  run.kind.onArrival(run, player);
  if (run.state > Run::running) endForPlayer(run, player);
}

void Copies::setClock(Run& run, int seconds) {
  run.endsAt = world.now() + seconds;
  sendToMembers(run, MessageType::COPY_TIME_INFO, clockOf(run));
}

void Copies::startWaves(Run& run, std::vector<Wave> waves) {
  for (auto& wave : waves) std::erase_if(wave, [](Foe foe) { return !allTemplates::monsterTemplateList->getTemplate(foe.monsterId); });
  std::erase_if(waves, [](auto& wave) { return wave.empty(); });
  run.waves = std::move(waves);
  run.waveNumber = 0;
  run.totalCount = 0;
  for (auto& wave : run.waves) run.totalCount += static_cast<int>(wave.size());
  run.leftCount = run.totalCount;
  if (run.totalCount == 0) return;
  startNextWave(run);
  sendToMembers(run, MessageType::COPY_MONSTER_COUNT, {run.leftCount, run.totalCount});
}

void Copies::startNextWave(Run& run) {
  constexpr int64_t FIRST_ATTACK_DELAY_MS = 2000;
  run.nextWaveAt = ServerTime::never;
  auto& wave = run.waves[run.waveNumber];
  ++run.waveNumber;
  for (Foe foe : wave) {
    auto& monster = *spawn(run, foe, run.kind.monsterPlace(run));
    run.waveMonsters.insert(monster.id);
    monster.attacksAtMs = world.nowMs + FIRST_ATTACK_DELAY_MS;
    if (!foe.isHarmless) monster.targetId = run.members[static_cast<size_t>(monster.id) % run.members.size()];
  }
}

// Several players together would kill a boss with `usualHealth` before its first move hits. So the boss gets enough health for some hits of
// each player, but not so much that the group needs longer than its strongest player would need alone for `usualHealth`.
int64_t Copies::bossHealthFor(const Run& run, int64_t usualHealth) {
  constexpr int HITS_PER_PLAYER = 20;
  constexpr int64_t MAX_PAUSE_MS = 10'000;  // who has not attacked for longer does not count
  int64_t strongestHit = 1, hitSum = 0;
  for (auto* player : members(run)) {
    if (world.nowMs - player->attackedAtMs > MAX_PAUSE_MS) continue;
    int64_t hit = player->powers.attack + player->powers.hurt;
    strongestHit = std::max(strongestHit, hit);
    hitSum += hit;
  }
  int64_t maxHealth = std::max(usualHealth, usualHealth * hitSum / strongestHit);
  return std::clamp(hitSum * HITS_PER_PLAYER, usualHealth, maxHealth);
}

// Spawns a monster whose strength suits an average hero of the monster's level. The strength in its table row is not used, because one boss
// serves many missions.
Monster* Copies::spawn(Run& run, Foe foe, MapPoint place) {
  auto* row = allTemplates::monsterTemplateList->getTemplate(foe.monsterId);
  if (!row) return nullptr;
  auto& monster = world.monsters.spawn(run.zone, *row, place);
  monster.level = foe.level ? foe.level : run.mission->needLevel;
  Powers hero = world.powers(*world.bots.nearLevel(monster.level, 1).front());
  int averagePower = hero.combat();
  // This average hero is a well equipped bot. If a player in the dungeon has at least the monster's level but a weaker attack, the player's
  // stats are used instead, so that the equipment from the story is enough to win.
  bool showsMoves = row->isBoss && run.kind.options.bossLives > 1;
  for (auto* player : members(run)) {
    if (player->level >= monster.level && player->powers.attack < hero.attack) hero = player->powers;
    if (showsMoves) monster.enemyStrength = std::max(monster.enemyStrength, Monsters::strengthAgainst(monster, *player, averagePower));
  }
  int hitsUntilDeath = (row->isBoss ? HITS_PER_BOSS : HITS_PER_MINION) * foe.lives;
  int damage = hero.maxHP * (row->isBoss ? 2 : 1) / foe.lives / HITS_PER_HERO;
  monster.hp = foe.isHarmless ? 1 : std::max(1, static_cast<int>((hero.attack + hero.hurt) * hitsUntilDeath * monster.enemyStrength));
  if (row->isBoss) monster.hp = static_cast<int>(bossHealthFor(run, monster.hp));
  monster.powers = {monster.hp, foe.isHarmless ? 0 : hero.defense / 2 + hero.sunder + damage};
  monster.side = foe.side;
  world.sendToViewers(monster, MessageType::MAP_MONSTER_INFO_UPDATE, {{world.sight.describe(monster)}});
  return &monster;
}

void Copies::onMonsterHit(Monster& monster, Player& attacker, int damage) {
  if (auto* run = runOf(monster)) run->tallies[attacker.id].damage += damage;
}

void Copies::onMonsterKilled(Monster& monster, Player& killer) {
  auto* run = runOf(monster);
  if (!run) return;
  if (!run->kind.options.isOnPublicMap) monster.respawnsAtMs = NEVER;
  if (run->state != Run::running || run->members.empty()) return;  // bots may fight on for a moment after the last human player has left
  ++run->tallies[killer.id].kills;
  run->tallies[killer.id].hasSlainMonster = true;
  run->kind.onMonsterSlain(*run, monster, killer);
  if (!run->waveMonsters.erase(monster.id) || run->state != Run::running) return;

  --run->leftCount;
  if (run->leftCount == 0) run->kind.onWavesCleared(*run);
  else if (run->waveMonsters.empty() && run->kind.options.wavePauseSeconds > 0)
    run->nextWaveAt = world.now() + run->kind.options.wavePauseSeconds;
  else if (run->waveMonsters.empty()) startNextWave(*run);
  // When the client is told that no monster is left, it leaves the dungeon after a few seconds. So players who still have a prize to claim
  // at the wheel of fortune are not told yet.
  for (auto* player : members(*run))
    if (!run->tallies[player->id].prize) player->send(MessageType::COPY_MONSTER_COUNT, {run->leftCount, run->totalCount});
}

void Copies::onPlayerDied(Player& player, Fighter& killer) {
  auto* run = runOf(player);
  if (!run || run->state != Run::running || run->members.empty()) return;
  if (killer.kind == SceneObjType::player) ++run->tallies[killer.id].kills;
  run->kind.onFighterDied(*run, player, killer);
}

void Copies::giveLoot(Run& run, Player& player, const Goods& goods) {
  auto& tally = run.tallies[player.id];
  for (auto& entry : goods) {
    if (entry.goodsTemplateId == CategoryType::expItem) tally.exp += entry.count;
    else if (entry.goodsTemplateId == CategoryType::copperItem) tally.copper += entry.count;
    else tally.goods.push_back(entry);
  }
  world.give(player, goods);
  player.send(MessageType::COPY_DROP_INFO, dropsOf(run, player));
}

static int staySeconds(const CopyKind& kind, Run::State result) {
  if (result == Run::lost) return DEFEAT_STAY_SECONDS;
  return kind.options.isShared ? EVENT_STAY_SECONDS : VICTORY_STAY_SECONDS;  // after an event, there is little to pick up
}

void Copies::endRun(Run& run, Run::State result) {
  if (run.state > Run::running) return;
  run.state = result;
  run.endsAt = world.now() + staySeconds(run.kind, result);
  for (auto* player : members(run)) endForPlayer(run, *player);
  std::erase_if(run.disconnected, [&](auto& entry) {  // players who were disconnected just before the victory still get their award
    constexpr int MAX_ABSENCE_SECONDS = 60;
    int64_t heroId = entry.first;
    bool getsNothing = result == Run::lost || world.now() - world.hero(heroId)->seenAt > MAX_ABSENCE_SECONDS;
    if (getsNothing) abandonHero(run, heroId);
    return getsNothing;
  });
  if (run.kind.options.isShared)
    sendToMembers(run, MessageType::COPY_TIME_INFO, clockOf(run));  // tells how much longer the players may stay
}

void Copies::endForPlayer(Run& run, Player& player) {
  auto& tally = run.tallies[player.id];
  if (tally.endedAt != ServerTime::never) return;
  tally.endedAt = world.now();
  player.hasResult = player.side != 0;
  if (run.kind.hasWon(run, player)) giveReward(run, player);
  run.kind.onEnded(run, player);
}

void Copies::giveReward(Run& run, Player& player) {
  giveLoot(run, player, run.kind.reward(run, player));
  recordVictory(player, *run.mission, run.kind.options.keepsProgress || World::dayOf(run.beganAt) == world.today());
  player.send(MessageType::TRY_COPY_COMPLETE);
  auto& tally = run.tallies[player.id];
  if (run.kind.options.sendsAward) {
    CopyDefencedaward award{.copyId = run.copy.copyId, .wave = run.waveNumber, .copper = tally.copper, .exp = tally.exp};
    award.goods = countsOf(tally.goods);
    player.send(MessageType::COPY_DEFENCEDAWARD, award);
  }
  if (run.kind.spinsWheel(run)) offerWheel(run, player);
}

Goods Copies::spinWheel(const Hero& hero, int copyId) const {
  Goods slots;
  if (auto* plate = allTemplates::copyPlateTemplateList->getTemplate(copyId))
    for (auto& prize : plate->items)
      if (isForCareer(prize.career, hero.career)) slots.push_back({prize.templateId, prize.count});
  if (slots.empty()) return {};
  return {world.randomElement(slots)};
}

void Copies::offerWheel(Run& run, Player& player) {
  Goods prizes = spinWheel(player.hero, run.copy.copyId);
  if (prizes.empty()) return;
  auto& tally = run.tallies[player.id];
  tally.prize = prizes.front();
  player.send(MessageType::COPY_ZHUANGPAN, {.copyId = run.copy.copyId,
                                            .itemId = tally.prize->goodsTemplateId,
                                            .itemCount = tally.prize->count,
                                            .exp = tally.exp,
                                            .copper = tally.copper});
}

void Copies::claimWheel(Player& player) {
  auto* run = runOf(player);
  auto prize = run ? std::exchange(run->tallies[player.id].prize, {}) : std::nullopt;
  if (!prize) return;
  world.give(player, {*prize});
  player.send(MessageType::COPY_MONSTER_COUNT, {0, run->totalCount});
}

}  // namespace sandbox
