#include "sandbox/fight/fight.h"

#include <cstdlib>
#include <set>

#include "core/global_data.h"
#include "data/static/hero/career_type.h"
#include "data/static/hero/skill_template.h"
#include "data/static/welfare/vip_template.h"
#include "data/static/world/map_template.h"
#include "data/static/world/monster_template.h"
#include "data/static/world/pk_mode_type.h"
#include "protocol/behavior_type.h"
#include "protocol/fight.h"
#include "sandbox/bag/bag.h"
#include "sandbox/fight/monsters.h"
#include "sandbox/map/travel.h"
#include "sandbox/world.h"

namespace sandbox {

constexpr int64_t FIGHTING_STATE_MS = 6000;  // from the last hit
constexpr int64_t HEAL_INTERVAL_MS = 3000;
constexpr int64_t SPARE_HEALING_MS = 10'000;    // the texts of the healing skills name this time
constexpr int64_t WOUND_MS = 15'000;            // after a heavy blow
constexpr int64_t MAX_NETWORK_DELAY_MS = 5000;  // a slow connection may delay attacks, which then arrive together
constexpr int MAX_POSITION_ERROR = 200;         // px by which a target's position may differ on the client
constexpr int AREA_SKILL_RANGE = 150;           // px around the target
constexpr int MONSTER_SKILL_ID = 9;

Fight::Fight(World& theWorld) : Feature(theWorld) {
  for (auto type : {MessageType::PLAYER_ATTACK, MessageType::DATISKILL})
    on(type, [this](Player& player, auto& request) { attack(player, request); });
  on(MessageType::PLAYER_RELIVE, [this](Player& player, auto& request) { revive(player, request.kind); });
  on(MessageType::PLAYER_PKMODE_CHANGE, [this](Player& player, auto& request) {
    if (MapTemplateList::isSkyDreamLand(player.hero.mapId)) return world.refuse(player, "幻境中人人可以交手，不能切换模式");
    player.hero.pkMode = request.mode;
    world.sendToViewers(player, MessageType::PLAYER_PKMODE_CHANGE, {player.id, request.mode});
  });
}

const SkillTemplateInfo* Fight::basicAttackOf(Career career) {
  if (career == CareerType::careerNone) return allTemplates::skillTemplateList->getTemplate(MONSTER_SKILL_ID);
  for (auto& skill : allTemplates::skillTemplateList->getTemplates()) {
    bool isBasicAttack = skill.isAttack() && skill.isActive() && skill.isDefault();
    if (isBasicAttack && skill.needCareer == CareerType::getCareer(career)) return &skill;
  }
  return nullptr;
}

void Fight::attack(Player& player, const AttackRequest& request) {
  if (!player.isOnMap || !player.isAlive() || player.hasResult) return;  // the client did not know this yet when it sent the request
  auto* skill = allTemplates::skillTemplateList->getTemplate(request.skillId);
  bool isCopySkill = skill && skill->isCopySkill();
  if (isCopySkill && !player.zone->isInstance) return;  // the player has just left the dungeon that lends this skill
  int level = isCopySkill ? 1 : valueAt(player.hero.skills, request.skillId);
  if (!skill || level == 0)
    return world.reportInvalidRequest(player, "strikes with skill " + std::to_string(request.skillId) + ", which it has not learned");
  useSkill(player, {player, *skill, level}, request);
}

void Fight::attackWithFollower(Player& owner, SceneObjType::Type kind, const Powers& powers, const SkillTemplateInfo& skill,
                               const AttackRequest& request) {
  if (!owner.isOnMap || !owner.isAlive() || owner.hasResult) return;
  Fighter follower = owner;
  follower.kind = kind;
  follower.powers = powers;
  useSkill(owner, {follower, skill}, request);
}

static bool isHitBesideTarget(const Monster& monster, const Fighter& target, const Fighter& attacker) {
  if (&monster == &target || !monster.isAlive() || !monster.row->canBeAttack()) return false;
  bool isEnemy = monster.side == 0 || monster.side != attacker.side;
  return isEnemy && distance(monster.place, target.place) < AREA_SKILL_RANGE;
}

// The target and, if the skill hits several, monsters around it. If somebody else has just killed the target, the skill still hits the
// monsters around it. This does not apply to basic attacks and to attacks by followers.
static std::vector<Fighter*> targetsOf(const Blow& blow, Fighter& target) {
  Fighter& attacker = blow.attacker;
  const SkillTemplateInfo& skill = blow.skill;
  bool mayHitAroundDead = target.kind == SceneObjType::monster && !skill.isDefault() && attacker.kind == SceneObjType::player;
  if (!target.isAlive() && !mayHitAroundDead) return {};
  std::vector<Fighter*> targets;
  if (target.isAlive()) targets.push_back(&target);
  if (!skill.isAttack()) return targets;
  auto maxTargets = static_cast<size_t>(std::max<int64_t>(1, numberAt(skill.affectCount, blow.skillLevel - 1)));
  for (auto& [id, monster] : attacker.zone->monsters)
    if (targets.size() < maxTargets && isHitBesideTarget(monster, target, attacker)) targets.push_back(&monster);
  return targets;
}

Player* Fight::findTargetPlayer(Player& player, int64_t targetId) {
  auto* target = valueAt(player.zone->players, targetId);
  if (!target) return nullptr;
  if (mayAttack(player, *target)) return target;
  world.reportInvalidRequest(player, "strikes somebody whom it may not attack");
  return nullptr;
}

Monster* Fight::findTargetMonster(Player& player, const Fighter& attacker, const AttackRequest& request) {
  auto* monster = findIn(player.zone->monsters, static_cast<int>(request.targetId));
  if (!monster) return nullptr;
  if (request.targetType != monster->row->serverMonsterType) {
    world.reportInvalidRequest(player, "strikes a monster of another kind");
    return nullptr;
  }
  bool isFollower = &attacker != &player;
  bool hasStoppedHunting = !monster->targetId && monster->healsAtMs != NEVER;
  bool wouldBeginNewFight = isFollower && hasStoppedHunting && !player.zone->isInstance;  // the follower's attack arrives late
  return wouldBeginNewFight ? nullptr : monster;
}

Fighter* Fight::findTarget(Player& player, const Fighter& attacker, const SkillTemplateInfo& skill, const AttackRequest& request) {
  if (skill.isToSelf()) return &player;
  if (request.targetType == SceneObjType::player) return findTargetPlayer(player, request.targetId);
  return findTargetMonster(player, attacker, request);
}

// What a healing skill restores in all: a tenth of the full health for each level of the skill, but only one tenth if the hero is wounded.
static int64_t healingOf(const Fighter& target, int level) {
  return int64_t{target.powers.maxHP} * (target.hasBuff(Fight::WOUNDED) ? 1 : level) / 10;
}

// Checks an attack by the player or by a follower, to which the same rules apply, and carries it out. The time when a request arrives says
// little about the time of the attack. So the cooldowns are added up, and an attack is refused only if the sum is greater than a slow
// connection can explain.
void Fight::useSkill(Player& player, const Blow& blow, const AttackRequest& request) {
  Fighter& attacker = blow.attacker;
  const SkillTemplateInfo& skill = blow.skill;
  auto& cooledAtMs = cooledAtMs_[player][{attacker.kind, request.skillId}];
  int64_t cooldown = skill.getCoolDownTime(blow.skillLevel);
  if (cooledAtMs - world.nowMs > cooldown + MAX_NETWORK_DELAY_MS)
    return world.reportInvalidRequest(player, "strikes with a skill that is still cooling");
  Fighter* target = findTarget(player, attacker, skill, request);
  if (!target) return;
  auto targets = targetsOf(blow, *target);
  if (targets.empty()) return;  // somebody else has already killed the target
  if (distance(player.place, target->place) > skill.distance + MAX_POSITION_ERROR) {
    bool hasJustLeapt = world.nowMs - target->leaptAtMs < MAX_NETWORK_DELAY_MS;
    if (!hasJustLeapt) world.reportInvalidRequest(player, "strikes from too far away");
    return;
  }
  cooledAtMs = std::max(cooledAtMs, world.nowMs) + cooldown;
  if (&attacker == &player) skillUsedAtMs[player][request.skillId] = world.nowMs;
  if (skill.isCopySkill()) {
    world.reportDeed(player, {MessageType::DATISKILL, 1, skill.templateId});
    bool isForCopy = target->kind == SceneObjType::player && castCopySkill;
    if (isForCopy && castCopySkill(player, *static_cast<Player*>(target), skill.templateId)) return;
  }
  if (skill.isToSelf()) {
    int64_t missingHp = player.powers.maxHP - player.hp;
    spareHealing_[player] = {std::max<int64_t>(0, healingOf(player, blow.skillLevel) - missingHp), world.nowMs + SPARE_HEALING_MS};
  }
  strike(blow, targets, {request.x, request.y});
}

bool Fight::mayAttack(const Player& player, const Player& target) const {
  if (player.side || target.side) return player.side != target.side;
  int mapId = player.hero.mapId;
  if (&player == &target || !MapTemplateList::canAttack(mapId) || !MapTemplateList::canPK(mapId)) return false;
  bool isEitherAtPeace = player.hero.pkMode == PKmodeType::PEACE || target.hero.pkMode == PKmodeType::PEACE;
  return player.zone->isInstance || !isEitherAtPeace;
}

// The second and the third level of a skill each add a fifth of the attack, and each further one that heroes can learn a twentieth. The
// moves of monsters and traps have levels beyond those of their skills, and each of these adds a fifth.
static int64_t attackWithSkill(const Blow& blow) {
  constexpr int MAX_LARGE_STEPS = 2;
  int steps = blow.skillLevel - 1;
  bool isLearned = blow.skillLevel <= blow.skill.totalLevel();
  int smallSteps = isLearned ? std::max(0, steps - MAX_LARGE_STEPS) : 0;
  int largeSteps = steps - smallSteps;
  return int64_t{blow.attacker.powers.attack} * (100 + 20 * largeSteps + 5 * smallSteps) / 100;
}

// The damage of a hit before random factors. There is a separate defence against spells and against weapons.
static int64_t baseDamage(const Blow& blow, const Fighter& target) {
  const Fighter& attacker = blow.attacker;
  const Powers& attackerPowers = attacker.powers;
  const Powers& targetPowers = target.powers;
  bool castsSpells = attacker.kind == SceneObjType::player &&
                     CareerType::getCareerNoSex(static_cast<const Player&>(attacker).hero.career) == CareerType::mage;
  int professionDamage = std::max(0, attackerPowers.proAttack - targetPowers.proDefense);
  int specialDefense = castsSpells ? targetPowers.criHurt : targetPowers.sunder;
  return attackWithSkill(blow) - targetPowers.defense / 2 + professionDamage + attackerPowers.hurt - specialDefense;
}

// Skills that hit only one monster do triple damage, to be worth as much as skills that hit several. This does not apply to attacks on
// players, who could die from one hit.
static int damageFactor(const Blow& blow, const Fighter& target) {
  constexpr int SINGLE_TARGET_FACTOR = 3;
  bool isPlayerAgainstMonster = blow.attacker.kind == SceneObjType::player && target.kind == SceneObjType::monster;
  bool isSpecialSkill = !blow.skill.isDefault() && !blow.skill.isCopySkill();
  bool hitsOnlyOne = numberAt(blow.skill.affectCount, blow.skillLevel - 1) == 1;
  return isPlayerAgainstMonster && isSpecialSkill && hitsOnlyOne ? SINGLE_TARGET_FACTOR : 1;
}

// What a monster does to a player at least. On ordinary maps, armour reduces the damage but never prevents it.
static int64_t minDamage(const Blow& blow, const Fighter& target) {
  constexpr int HITS_PER_LIFE = 400;
  if (blow.attacker.kind != SceneObjType::monster || target.kind != SceneObjType::player) return 0;
  int64_t partOfLife = target.powers.maxHP / HITS_PER_LIFE;
  if (!Fight::isOrdinaryMap(*blow.attacker.zone)) return partOfLife;
  int64_t attack = attackWithSkill(blow);
  int64_t armour = target.powers.defense;
  return std::max(attack * attack / std::max<int64_t>(1, attack + armour), partOfLife);
}

// The chance of a miss or of double damage: 10, and 1 more for each ten points of advantage.
static int chancePercent(int advantage) { return std::clamp(10 + advantage / 10, 1, 50); }

struct Hit {
  BehaviorType::Result result = BehaviorType::hit;
  int hpChange = 0;
};

static Hit healingHit(const Fighter& target, int level) {
  return {BehaviorType::addBlood, static_cast<int>(std::min<int64_t>(target.powers.maxHP - target.hp, healingOf(target, level)))};
}

static Hit randomHit(World& world, const Blow& blow, const Fighter& target) {
  int64_t plainDamage = std::max(baseDamage(blow, target) * damageFactor(blow, target), minDamage(blow, target));
  int64_t damage = std::max<int64_t>(1, plainDamage * world.randomInt(90, 110) / 100 / target.toughness);
  bool isDazed = target.hasBuff(Fight::DAZED);
  int luck = isDazed ? 100 : world.randomInt(1, 100);  // the lowest numbers miss, the highest are power hits
  bool isSafe = target.hasResult || world.nowMs < target.invulnerableUntilMs || target.hp <= target.minHp;
  bool isDodged = blow.minDamagePercent == 0 && luck <= chancePercent(target.powers.dodge - blow.attacker.powers.hit);
  if (isSafe || isDodged) return {BehaviorType::miss, 0};
  bool isPowerHit = luck > 100 - chancePercent(blow.attacker.powers.critical - target.powers.tenacity);
  if (isPowerHit) damage *= isDazed ? 3 : 2;
  int levelDifference = std::max(0, blow.attacker.level - target.level);
  if (blow.minDamagePercent > 0) damage = std::max(damage, int64_t{target.powers.maxHP} * (blow.minDamagePercent + levelDifference) / 100);
  return {isPowerHit ? BehaviorType::powerHit : BehaviorType::hit, -static_cast<int>(std::min<int64_t>(target.hp - target.minHp, damage))};
}

// Reports an attack to all players who see the attacker or a target, because an arrow may come from outside their view.
static void sendAttack(const Fighter& attacker, const std::vector<Fighter*>& targets, const TargetAttack& attack) {
  if (!attacker.zone) return;
  for (auto& [id, player] : attacker.zone->players) {
    auto isSeen = [&](auto* figure) { return isInView(player->place, figure->place); };
    if (player->isOnMap && (isSeen(&attacker) || std::ranges::any_of(targets, isSeen))) player->send(MessageType::TARGET_ATTACK, attack);
  }
}

static void turnToTarget(Fighter& attacker, MapPoint target) {
  bool isBeside = std::abs(int64_t{target.y} - attacker.place.y) < GlobalData::MAX_SIDEWAYS_OFFSET;
  attacker.turnTo({target.x, isBeside ? attacker.place.y : target.y});
}

void Fight::strike(const Blow& blow, const std::vector<Fighter*>& targets, MapPoint at) {
  Fighter& attacker = blow.attacker;
  const SkillTemplateInfo& skill = blow.skill;
  attacker.foughtAtMs = world.nowMs;
  attacker.attackedAtMs = world.nowMs;
  if (!skill.isToSelf()) {
    attacker.state |= RoleState::fighting;
    turnToTarget(attacker, at);
  }
  TargetAttack attack{.kind = attacker.kind,
                      .attackerId = attacker.id,
                      .skillId = skill.templateId,
                      .skillLevel = blow.skillLevel,
                      .x = at.x,
                      .y = at.y,
                      .state = attacker.state};
  std::vector<int> damages;
  for (auto* target : targets) {
    Hit hit = skill.isToSelf() ? healingHit(*target, blow.skillLevel) : randomHit(world, blow, *target);
    if (!skill.isToSelf()) {
      target->foughtAtMs = world.nowMs;
      target->state |= RoleState::fighting;
    }
    if (blow.minDamagePercent > 0 && hit.hpChange < 0) addBuff(*target, WOUNDED, WOUND_MS);
    target->hp += hit.hpChange;
    damages.push_back(-hit.hpChange);
    if (!target->isAlive()) target->state = RoleState::common | RoleState::dead;
    attack.targets.push_back({.id = target->id, .kind = target->kind, .hits = {{target->hp, hit.result}}, .state = target->state});
  }
  sendAttack(attacker, targets, attack);
  for (size_t i = 0; i < targets.size(); ++i)
    if (!targets[i]->isRemoved) reportHit(*targets[i], attacker, damages[i]);  // an earlier hit may have ended the dungeon
}

void Fight::reportHit(Fighter& target, Fighter& attacker, int damage) {
  // A follower has the id of its owner.
  auto* player = attacker.kind == SceneObjType::monster ? nullptr : world.player(attacker.id);
  if (target.kind == SceneObjType::monster) {
    if (!player) return;
    auto& monster = static_cast<Monster&>(target);
    world.callHook(&Feature::onMonsterHit, monster, *player, damage);
    if (!monster.isAlive()) world.callHook(&Feature::onMonsterKilled, monster, *player);
  } else if (!target.isAlive()) {
    auto& deadPlayer = static_cast<Player&>(target);
    deadPlayer.path.clear();
    world.callHook(&Feature::onPlayerDied, deadPlayer, attacker);
    if (player) world.reportDeed(*player, {Deed::playerKilled, 1, deadPlayer.id});
  } else if (attacker.kind == SceneObjType::monster) {
    world.bag.drinkPotionIfWeak(static_cast<Player&>(target));
  }
}

void Fight::heal(Player& player, int64_t hp) {
  player.hp = static_cast<int>(std::min<int64_t>(player.powers.maxHP, player.hp + hp));
  world.sendToViewers(player, MessageType::TARGET_UPDATE_BLOOD, {player.kind, player.id, true, player.hp});
}

void Fight::addBuff(Fighter& bearer, int buffId, int64_t durationMs) {
  bearer.buffs[buffId] = world.nowMs + durationMs;
  world.sendToViewers(bearer, MessageType::BUFF_UPDATE, {bearer.kind, bearer.id, {{buffId, true}}});
}

void Fight::removeBuff(Fighter& bearer, int buffId) {
  bearer.buffs.erase(buffId);
  world.sendToViewers(bearer, MessageType::BUFF_UPDATE, {bearer.kind, bearer.id, {{buffId, false}}});
}

void Fight::stepMap(Zone& zone) {
  auto endBuffs = [this](Fighter& bearer) {
    for (auto [buffId, endsAtMs] : std::map(bearer.buffs))
      if (world.nowMs >= endsAtMs || !bearer.isAlive()) removeBuff(bearer, buffId);
  };
  for (auto& [id, player] : zone.players) endBuffs(*player);
  for (auto& [id, monster] : zone.monsters) endBuffs(monster);
}

void Fight::onSecond() {
  for (auto& [id, player] : world.players) {
    int64_t missingHp = player->powers.maxHP - player->hp;
    if (missingHp <= 0 || !player->isAlive() || !player->isOnMap) continue;
    auto& spare = spareHealing_[*player];
    bool isEffective = world.nowMs < spare.expiresAtMs && !player->hasBuff(WOUNDED);
    int64_t healing = isEffective ? std::min(spare.hp, missingHp) : 0;
    if (healing <= 0) continue;
    spare.hp -= healing;
    heal(*player, healing);
  }
}

void Fight::endFightingState(Player& player) {
  player.state = RoleState::common;
  std::set<SceneObjType::Type> kinds{player.kind};
  for (auto& [kindAndSkill, cooledAtMs] : cooledAtMs_[player]) kinds.insert(kindAndSkill.first);
  for (auto kind : kinds) world.sendToViewers(player, MessageType::CHANGE_FIGHT_STATE, {player.id, kind, player.state});
}

void Fight::endFightUnlessHunted(Player& player) {
  if (!player.isOnMap || !(player.state & RoleState::fighting)) return;
  bool isHunted = false;
  for (auto& [id, monster] : player.zone->monsters) {
    if (!monster.isAlive() || monster.targetId != player.id) continue;
    if (isOrdinaryMap(*player.zone) && monster.hp == monster.powers.maxHP) world.monsters.stopHunting(monster);
    else isHunted = true;
  }
  if (!isHunted) endFightingState(player);
}

PKmodeType::Mode Fight::modeOf(const Hero& hero) { return MapTemplateList::isSkyDreamLand(hero.mapId) ? PKmodeType::CLUB : hero.pkMode; }

bool Fight::isBossMap(const Zone& zone) {
  return MapTemplateList::isWorldBossMap(zone.mapId) || MapTemplateList::isJingyinBossMap(zone.mapId);
}

bool Fight::isOrdinaryMap(const Zone& zone) { return !zone.isInstance && !isBossMap(zone) && !MapTemplateList::isSkyDreamLand(zone.mapId); }

// How much health the player regains at a time. The character window shows the same number.
static int healingPercent(const Hero& hero) {
  auto* vip = allTemplates::vipTemplateList->getTemplate(hero.vipLevel());
  return vip ? vip->recoverHp : VipTemplateInfo::RECOVERY_WITHOUT_VIP;
}

void Fight::step() {
  for (auto& [id, player] : world.players) {
    if (!player->isOnMap || !player->isAlive() || world.nowMs - player->foughtAtMs < FIGHTING_STATE_MS) continue;
    if (player->state & RoleState::fighting) endFightingState(*player);
    if (player->hp < player->powers.maxHP && world.nowMs - healedAtMs_[*player] >= HEAL_INTERVAL_MS) {
      healedAtMs_[*player] = world.nowMs;
      heal(*player, int64_t{player->powers.maxHP} * healingPercent(player->hero) / 100 + 1);
    }
  }
}

bool Fight::payForRevivalInPlace(Player& player) {
  if (takeFreeRevival && takeFreeRevival(player)) return true;
  return world.pay(player, {gold(PlayerRevivalRequest::GOLD_IN_PLACE)});
}

void Fight::revive(Player& player, int kind) {
  constexpr int64_t PROTECTION_MS = 5000;  // because the client does not show the enemies nearby yet
  if (player.isAlive() || !player.zone) return;
  bool isInPlace = kind == PlayerRevivalRequest::inPlace;
  if (isInPlace && !payForRevivalInPlace(player)) return;
  player.state = RoleState::common;
  if (player.side != 0) player.invulnerableUntilMs = world.nowMs + PROTECTION_MS;
  if (isInPlace) {
    player.hp = player.powers.maxHP;
    return world.sendToViewers(player, MessageType::PLAYER_RELIVE, {player.id, player.place.x, player.place.y, player.hp});
  }
  player.hp = player.revivalHp();
  world.travel.travelTo(player, *player.zone, player.revivalPlace.value_or(world.travel.arrivalPlace(*player.zone)));
}

}  // namespace sandbox
