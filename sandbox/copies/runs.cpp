// What happens inside a dungeon: waves, the clock, gains and the end.
#include "data/static/copies/copy_template.h"
#include "data/static/world/monster_template.h"
#include "protocol/copy_kinds.h"
#include "sandbox/bots/bots.h"
#include "sandbox/copies/copies.h"
#include "sandbox/fight/monsters.h"
#include "sandbox/map/sight.h"

namespace sandbox {

namespace {
constexpr int BLOWS_FOR_A_MINION = 3, BLOWS_FOR_A_BOSS = 14;   // hits by an average hero of the monster's level until the monster dies
constexpr int BLOWS_FOR_A_HERO = 40;                           // hits by a minion until that hero dies; a boss needs half as many
constexpr int STAY_AFTER_VICTORY = 60, STAY_AFTER_DEFEAT = 5;  // s until the players are sent out
constexpr int COPPER_PURSE = 708001, COPPER_IN_A_PURSE = 100;  // the list of drops shows copper as purses of 100 coins
}  // namespace

void Copies::answerPanels() {
  auto answer = [this](int type, auto record) {
    on(type, [this, type, record](Player& player) {
      if (auto* run = runOf(player)) player.send(type, record(*run, player));
    });
  };
  answer(MessageType::COPY_TIME_INFO, [this](Run& run, Player&) { return clockOf(run); });
  answer(MessageType::COPY_MONSTER_COUNT, [](Run& run, Player&) { return CopyMonsterCount{run.left, run.total}; });
  answer(MessageType::COPY_MJ_INFO, [this](Run& run, Player& player) { return wavesOf(run, player); });
  answer(MessageType::COPY_DROP_INFO, [this](Run& run, Player& player) { return dropsOf(run, player); });
  answer(MessageType::COPY_TIMEUPDATE,
         [this](Run& run, Player&) { return CopyTimeupdate{run.wave, run.left, run.total, clockOf(run).left}; });
  on(MessageType::COPY_ZHUANGPAN, &Copies::claimWheel);
}

CopyTimeInfo Copies::clockOf(const Run& run) const { return {std::max(0, run.endsAt - world.seconds()), run.copy.copyTime}; }

CopyMjInfo Copies::wavesOf(Run& run, const Player& player) const {
  auto& share = run.shares[player.id];
  return {run.copy.missionIdToIndex(run.mission->missionId), static_cast<int>(run.copy.missions.size()), share.exp, share.copper};
}

CopyDropInfo Copies::dropsOf(Run& run, const Player& player) const {
  auto& share = run.shares[player.id];
  Goods goods = share.goods;
  goods.insert(goods.begin(), {COPPER_PURSE, share.copper / COPPER_IN_A_PURSE});
  return {countsOf(goods), share.exp};
}

void Copies::enteredMap(Player& player) {
  auto found = inside_.find(player.id);
  if (found == inside_.end()) return comeBack(player);
  auto& run = *found->second;
  if (player.field != &run.field) return leave(player);  // another server feature has sent the player elsewhere
  if (run.state == Run::waiting) {
    run.state = Run::running;
    run.beganAt = world.seconds();
    if (run.copy.copyTime > 0) setClock(run, run.copy.copyTime);
    run.kind.begin(run);
  }
  run.kind.joined(run, player);
  if (run.state > Run::running) endFor(run, player);
}

void Copies::setClock(Run& run, int seconds) {
  run.endsAt = world.seconds() + seconds;
  tell(run, MessageType::COPY_TIME_INFO, clockOf(run));
}

void Copies::fight(Run& run, std::vector<Wave> waves) {
  for (auto& wave : waves) std::erase_if(wave, [](Foe foe) { return !allTemplates::monsterTemplateList->getTemplate(foe.monsterId); });
  std::erase_if(waves, [](auto& wave) { return wave.empty(); });
  run.waves = std::move(waves);
  run.wave = run.total = 0;
  for (auto& wave : run.waves) run.total += static_cast<int>(wave.size());
  run.left = run.total;
  if (run.total == 0) return;
  nextWave(run);
  tell(run, MessageType::COPY_MONSTER_COUNT, CopyMonsterCount{run.left, run.total});
}

void Copies::nextWave(Run& run) {
  for (Foe foe : run.waves[static_cast<size_t>(run.wave++)]) {
    auto& monster = *spawn(run, foe, run.kind.placeForFoe(run));
    run.foes.insert(monster.id);
    monster.strikesAt = world.now + 2000;
    if (!foe.harmless) monster.target = run.members[static_cast<size_t>(monster.id) % run.members.size()];
  }
}

// Spawns a monster whose strength suits an average hero of the monster's level. The strength in its table row is not used, because one boss
// serves many missions.
Monster* Copies::spawn(Run& run, Foe foe, MapPoint place) {
  auto* row = allTemplates::monsterTemplateList->getTemplate(foe.monsterId);
  if (!row) return nullptr;
  auto& monster = world.monsters.spawn(run.field, *row, place);
  monster.level = foe.level ? foe.level : run.mission->needLevel;
  Powers hero = world.powers(*world.bots.near(monster.level, 1).front());
  // This average hero is a well equipped bot. If a player in the dungeon has at least the monster's level but a weaker attack, the player's
  // stats are used instead, so that the equipment from the story is enough to win.
  for (auto* player : members(run))
    if (player->level >= monster.level && player->powers.attack < hero.attack) hero = player->powers;
  monster.hp = std::max(1, (hero.attack + hero.hurt) * (row->isBoss ? BLOWS_FOR_A_BOSS : BLOWS_FOR_A_MINION) * foe.lives);
  monster.powers = {monster.hp, hero.defense / 2 + hero.sunder + hero.maxHP * (row->isBoss ? 2 : 1) / foe.lives / BLOWS_FOR_A_HERO};
  if (foe.harmless) monster.powers = {monster.hp = 1};
  monster.side = foe.side;
  world.tell(monster, MessageType::MAP_MONSTER_INFO_UPDATE, MapMonsterInfoUpdate{{world.sight.describe(monster)}});
  return &monster;
}

void Copies::struck(Monster& monster, Player& by, int damage) {
  if (auto* run = runOf(monster)) run->shares[by.id].damage += damage;
}

void Copies::killed(Monster& monster, Player& by) {
  auto* run = runOf(monster);
  if (!run) return;
  if (!run->kind.rule.wild) monster.returnsAt = INT64_MAX;
  if (run->state != Run::running || run->members.empty()) return;  // bots may fight on for a moment after the last human player has left
  ++run->shares[by.id].kills;
  run->shares[by.id].slew = true;
  run->kind.slain(*run, monster, by);
  if (!run->foes.erase(monster.id) || run->state != Run::running) return;

  if (--run->left == 0) run->kind.cleared(*run);
  else if (run->foes.empty()) nextWave(*run);
  // When the client is told that no monster is left, it leaves the dungeon after a few seconds. So players who still have a prize to claim
  // at the wheel of fortune are not told yet.
  for (auto* player : members(*run))
    if (!run->shares[player->id].prize) player->send(MessageType::COPY_MONSTER_COUNT, CopyMonsterCount{run->left, run->total});
}

void Copies::died(Player& player, Fighter& by) {
  auto* run = runOf(player);
  if (!run || run->state != Run::running || run->members.empty()) return;
  if (by.kind == SceneObjType::player) ++run->shares[by.id].kills;
  run->kind.fell(*run, player, by);
}

void Copies::gain(Run& run, Player& player, const Goods& goods) {
  auto& share = run.shares[player.id];
  for (auto& entry : goods) {
    if (entry.goodsTemplateId == CategoryType::expItem) share.exp += entry.count;
    else if (entry.goodsTemplateId == CategoryType::copperItem) share.copper += entry.count;
    else share.goods.push_back(entry);
  }
  world.give(player, goods);
  player.send(MessageType::COPY_DROP_INFO, dropsOf(run, player));
}

void Copies::end(Run& run, Run::State how) {
  if (run.state > Run::running) return;
  run.state = how;
  run.endsAt = world.seconds() + (how == Run::won ? STAY_AFTER_VICTORY : STAY_AFTER_DEFEAT);
  for (auto* player : members(run)) endFor(run, *player);
  std::erase_if(run.cutOff, [&](auto& each) {  // players who were disconnected just before the victory still get their award
    constexpr int JUST_NOW = 60;               // s
    bool misses = how == Run::lost || world.seconds() - world.hero(each.first)->seenAt > JUST_NOW;
    if (misses) forsake(run, each.first);
    return misses;
  });
  if (run.kind.rule.shared) tell(run, MessageType::COPY_TIME_INFO, clockOf(run));  // tells how much longer the players may stay
}

void Copies::endFor(Run& run, Player& player) {
  auto& share = run.shares[player.id];
  if (share.endedAt) return;
  share.endedAt = world.seconds();
  player.hasResult = player.side != 0;
  if (run.kind.hasWon(run, player)) reward(run, player);
  run.kind.ended(run, player);
}

void Copies::reward(Run& run, Player& player) {
  gain(run, player, run.kind.reward(run, player));
  pass(player, *run.mission, run.kind.rule.keepsProgress || World::dayOf(run.beganAt) == world.today());
  player.send(MessageType::TRY_COPY_COMPLETE);
  auto& share = run.shares[player.id];
  if (run.kind.rule.tellsAward)
    player.send(MessageType::COPY_DEFENCEDAWARD,
                CopyDefencedaward{run.copy.copyId, run.wave, share.copper, share.exp, countsOf(share.goods)});
  if (run.kind.spinsWheel(run)) offerWheel(run, player);
}

Goods Copies::spinWheel(int copyId) const {
  auto* plate = allTemplates::copyPlateTemplateList->getTemplate(copyId);
  Goods slots = plate ? goodsOf(plate->items) : Goods{};
  if (slots.empty()) return {};
  return {world.anyOf(slots)};
}

void Copies::offerWheel(Run& run, Player& player) {
  Goods won = spinWheel(run.copy.copyId);
  if (won.empty()) return;
  auto& share = run.shares[player.id];
  share.prize = won.front();
  player.send(MessageType::COPY_ZHUANGPAN,
              CopyZhuangpan{run.copy.copyId, share.prize->goodsTemplateId, share.prize->count, share.exp, share.copper});
}

void Copies::claimWheel(Player& player) {
  auto* run = runOf(player);
  auto prize = run ? std::exchange(run->shares[player.id].prize, {}) : std::nullopt;
  if (!prize) return;
  world.give(player, {*prize});
  player.send(MessageType::COPY_MONSTER_COUNT, CopyMonsterCount{0, run->total});
}

}  // namespace sandbox
