#include "sandbox/fight/fight.h"

#include <cstdlib>
#include <set>

#include "core/global_data.h"
#include "data/static/hero/career_type.h"
#include "data/static/hero/skill_template.h"
#include "data/static/welfare/vip_template.h"
#include "data/static/world/behavior_type.h"
#include "data/static/world/map_template.h"
#include "data/static/world/monster_template.h"
#include "data/static/world/pk_mode_type.h"
#include "protocol/fight.h"
#include "sandbox/bag/bag.h"
#include "sandbox/fight/monsters.h"
#include "sandbox/map/travel.h"
#include "sandbox/world.h"

namespace sandbox {

constexpr int64_t CALM_AFTER = 6000, HEAL_EVERY = 3000;  // ms from the last hit to the end of the fighting state; ms between heals
constexpr int64_t MOST_LATE = 5000;                      // ms by which a slow connection may delay attacks, which then arrive together
constexpr int NEARER = 200;                              // px by which a target's position may differ on the client
constexpr int RELIVE_PRICE = 10;                         // gold for reviving on the spot
constexpr int AROUND = 150;                              // px around the target in which a skill for several targets hits
constexpr int OF_MONSTERS = 9;                           // id of the skill with which monsters attack

Fight::Fight(World& theWorld) : Topic(theWorld) {
  for (int type : {MessageType::PLAYER_ATTACK, MessageType::DATISKILL})
    on<AttackRequest>(type, [this](Player& player, auto& request) { attack(player, request); });
  on<PlayerReliveRequest>(MessageType::PLAYER_RELIVE, [this](Player& player, auto& request) { relive(player, request.kind); });
  on<PlayerPkmodeChangeRequest>(MessageType::PLAYER_PKMODE_CHANGE, [this](Player& player, auto& request) {
    player.hero.pkMode = request.mode;
    world.tell(player, MessageType::PLAYER_PKMODE_CHANGE, PlayerPkmodeChange{player.id, request.mode});
  });
}

const SkillTemplateInfo* Fight::plainSkill(int career) {
  if (career == 0) return allTemplates::skillTemplateList->getTemplate(OF_MONSTERS);
  for (auto& skill : allTemplates::skillTemplateList->getTemplates())
    if (skill.isAttack() && skill.isActive() && skill.isDefault() && skill.needCareer == career) return &skill;
  return nullptr;
}

void Fight::attack(Player& player, const AttackRequest& request) {
  if (!player.onMap || !player.alive() || player.hasResult) return;  // the client did not know this yet when it sent the request
  auto& hero = player.hero;
  auto* skill = allTemplates::skillTemplateList->getTemplate(request.skillId);
  auto learned = hero.skills.find(request.skillId);
  bool lent = skill && skill->isCopySkill();
  if (lent && !player.field->instance) return;  // the player has just left the dungeon that lends this skill
  if (!skill || (!lent && learned == hero.skills.end()))
    return world.complain(player, "strikes with skill " + std::to_string(request.skillId) + ", which it has not learned");
  aim(player, player, *skill, lent ? 1 : learned->second, request);
}

void Fight::followerAttack(Player& owner, int kind, const Powers& powers, const SkillTemplateInfo& skill, const AttackRequest& request) {
  if (!owner.onMap || !owner.alive() || owner.hasResult) return;
  Fighter follower = owner;
  follower.kind = kind;
  follower.powers = powers;
  aim(owner, follower, skill, 1, request);
}

// The target and, if the skill hits several, monsters around it. If somebody else has just killed the target, the skill still hits the
// monsters around it. This does not apply to basic attacks and to attacks by followers.
static std::vector<Fighter*> targetsOf(const Fighter& by, Fighter& target, const SkillTemplateInfo& skill, int level) {
  std::vector<Fighter*> targets;
  if (target.alive()) targets.push_back(&target);
  else if (target.kind != SceneObjType::monster || skill.isDefault() || by.kind != SceneObjType::player) return targets;
  auto most = static_cast<size_t>(std::max<int64_t>(1, numberAt(skill.affectCount, level - 1)));
  if (skill.isAttack())
    for (auto& [id, monster] : by.field->monsters)
      if (targets.size() < most && &monster != &target && monster.alive() && monster.row->canBeAttack() &&
          (monster.side == 0 || monster.side != by.side) && distance(monster.place, target.place) < AROUND)
        targets.push_back(&monster);
  return targets;
}

// Checks an attack by the player or by a follower, to which the same rules apply, and carries it out. The time when a request arrives says
// little about the time of the attack. So the cooldowns are added up, and an attack is refused only if the sum is greater than a slow
// connection can explain.
void Fight::aim(Player& player, Fighter& by, const SkillTemplateInfo& skill, int level, const AttackRequest& request) {
  auto& cooledAt = cooledAt_[player][{by.kind, request.skillId}];
  int64_t cooldown = skill.getCoolDownTime(level);
  if (cooledAt - world.now > cooldown + MOST_LATE) return world.complain(player, "strikes with a skill that is still cooling");
  MapPoint at{request.x, request.y};

  Fighter* target = nullptr;
  if (skill.isToSelf()) target = &player;
  else if (request.targetType == SceneObjType::player) {
    if (auto found = player.field->players.find(request.targetId); found != player.field->players.end()) target = found->second;
    if (target && !mayAttack(player, *static_cast<Player*>(target)))
      return world.complain(player, "strikes somebody whom it may not attack");
  } else if (auto found = player.field->monsters.find(static_cast<int>(request.targetId)); found != player.field->monsters.end()) {
    target = &found->second;
    if (request.targetType != found->second.row->serverMonsterType) return world.complain(player, "strikes a monster of another kind");
    bool hasLetGo = !found->second.target && found->second.mendsAt;
    if (&by != &player && hasLetGo && !player.field->instance) return;  // a late attack by the pet would begin a new fight
  }
  auto targets = target ? targetsOf(by, *target, skill, level) : std::vector<Fighter*>();
  if (targets.empty()) return;  // somebody else has already killed the target
  if (distance(player.place, target->place) > skill.distance + NEARER) return world.complain(player, "strikes from too far away");
  cooledAt = std::max(cooledAt, world.now) + cooldown;
  if (&by == &player) skillUsedAt[player][request.skillId] = world.now;
  if (skill.isCopySkill()) world.did(player, {MessageType::DATISKILL, 1, skill.templateId});
  bool trick = skill.isCopySkill() && target->kind == SceneObjType::player && castLent;
  if (trick && castLent(player, *static_cast<Player*>(target), skill.templateId)) return;
  strike(by, targets, skill, level, at);
}

bool Fight::mayAttack(const Player& player, const Player& other) const {
  if (player.side || other.side) return player.side != other.side;
  int mapId = player.hero.mapId;
  bool peaceful = player.hero.pkMode == PKmodeType::PEACE || other.hero.pkMode == PKmodeType::PEACE;
  return &player != &other && MapTemplateList::canAttack(mapId) && MapTemplateList::canPK(mapId) && (player.field->instance || !peaceful);
}

// The damage of a hit before random factors. Each level of the skill adds a fifth of the attack. There is a separate defence against spells
// and against weapons.
static int64_t forceOf(const Fighter& by, const Fighter& target, int level) {
  auto &mine = by.powers, &his = target.powers;
  bool casts =
      by.kind == SceneObjType::player && CareerType::getCareerNoSex(static_cast<const Player&>(by).hero.career) == CareerType::career2;
  return int64_t{mine.attack} * (4 + level) / 5 - his.defense / 2 + std::max(0, mine.proAttack - his.proDefense) + mine.hurt -
         (casts ? his.criHurt : his.sunder);
}

// Skills that hit only one monster do triple damage, to be worth as much as skills that hit several. This does not apply to attacks on
// players, who could die from one hit.
static int weightOf(const Fighter& by, const Fighter& target, const SkillTemplateInfo& skill, int level) {
  constexpr int GREAT = 3;
  bool great = by.kind == SceneObjType::player && target.kind == SceneObjType::monster && !skill.isDefault() && !skill.isCopySkill() &&
               numberAt(skill.affectCount, level - 1) == 1;
  return great ? GREAT : 1;
}

// The least damage that a monster does to a player. On ordinary maps, armour reduces the damage but never prevents it.
static int64_t leastBite(const Fighter& by, const Fighter& target, int level) {
  constexpr int LIFE_PART = 400;
  if (by.kind != SceneObjType::monster || target.kind != SceneObjType::player) return 0;
  if (!Fight::inTheWild(*by.field)) return target.powers.maxHP / LIFE_PART;
  int64_t attack = int64_t{by.powers.attack} * (4 + level) / 5, armour = target.powers.defense;
  return std::max(attack * attack / std::max<int64_t>(1, attack + armour), int64_t{target.powers.maxHP} / LIFE_PART);
}

// The chance of a miss or of double damage, in percent: 10, and 1 more for each ten points of advantage, but at least 1 and at most 50.
static int chanceOf(int advantage) { return std::clamp(10 + advantage / 10, 1, 50); }

// Reports an attack to all players who see the attacker or a target, because an arrow may come from outside their view.
static void tellBlow(const Fighter& by, const std::vector<Fighter*>& targets, const TargetAttack& attack) {
  if (!by.field) return;
  for (auto& [id, one] : by.field->players) {
    auto isSeen = [&](auto* figure) { return inReach(one->place, figure->place); };
    if (one->onMap && (isSeen(&by) || std::ranges::any_of(targets, isSeen))) one->send(MessageType::TARGET_ATTACK, attack);
  }
}

void Fight::strike(Fighter& by, const std::vector<Fighter*>& targets, const SkillTemplateInfo& skill, int level, MapPoint at) {
  TargetAttack attack{by.kind, by.id, skill.templateId, level, at.x, at.y, 0, {}};
  by.foughtAt = by.struckAt = world.now;
  if (!skill.isToSelf())
    by.state |= RoleState::fighting, by.turnTo({at.x, std::abs(int64_t{at.y} - by.place.y) < GlobalData::BESIDE ? by.place.y : at.y});
  attack.state = by.state;
  std::vector<int> wounds;
  for (auto* target : targets) {
    int result = BehaviorType::hit, change = 0;
    if (skill.isToSelf()) {
      result = BehaviorType::addBlood;
      change = static_cast<int>(std::min<int64_t>(target->powers.maxHP - target->hp, int64_t{target->powers.maxHP} * level / 10));
    } else {
      int64_t force =
          std::max<int64_t>(1, std::max(forceOf(by, *target, level) * weightOf(by, *target, skill, level), leastBite(by, *target, level)) *
                                   world.chance(90, 110) / 100);
      int luck = world.chance(1, 100);  // the lowest numbers miss, the highest do double damage
      if (target->hasResult || world.now < target->safeUntil || luck <= chanceOf(target->powers.dodge - by.powers.hit))
        result = BehaviorType::miss, force = 0;
      else if (luck > 100 - chanceOf(by.powers.critical - target->powers.tenacity)) result = BehaviorType::powerHit, force *= 2;
      change = -static_cast<int>(std::min<int64_t>(target->hp, force));
      target->foughtAt = world.now;
      target->state |= RoleState::fighting;
    }
    target->hp += change;
    wounds.push_back(-change);
    if (!target->alive()) target->state = RoleState::common | RoleState::dead;
    attack.targets.push_back({target->id, target->kind, {{target->hp, result}}, 0, {}, target->state});
  }
  tellBlow(by, targets, attack);
  for (size_t i = 0; i < targets.size(); ++i) wounded(*targets[i], by, wounds[i]);
}

void Fight::wounded(Fighter& target, Fighter& by, int damage) {
  auto* player = by.kind == SceneObjType::monster ? nullptr : world.player(by.id);  // a follower has the id of its owner
  if (target.kind == SceneObjType::monster) {
    if (!player) return;
    auto& monster = static_cast<Monster&>(target);
    world.raise(&Topic::struck, monster, *player, damage);
    if (!monster.alive()) world.raise(&Topic::killed, monster, *player);
  } else if (!target.alive()) {
    auto& fallen = static_cast<Player&>(target);
    fallen.path.clear();
    world.raise(&Topic::died, fallen, by);
    if (player) world.did(*player, {Deed::playerKilled, 1, fallen.id});
  } else if (by.kind == SceneObjType::monster) {
    world.bag.drinkInNeed(static_cast<Player&>(target));
  }
}

void Fight::heal(Player& player, int64_t hp) {
  player.hp = static_cast<int>(std::min<int64_t>(player.powers.maxHP, player.hp + hp));
  world.tell(player, MessageType::TARGET_UPDATE_BLOOD, TargetUpdateBlood{player.kind, player.id, true, player.hp});
}

// Ends the fighting state of the player, and of all followers that have attacked.
void Fight::calm(Player& player) {
  player.state = RoleState::common;
  std::set<int> kinds{player.kind};
  for (auto& [blow, cooledAt] : cooledAt_[player]) kinds.insert(blow.first);
  for (int kind : kinds) world.tell(player, MessageType::CHANGE_FIGHT_STATE, ChangeFightState{player.id, kind, player.state});
}

void Fight::endIfWon(Player& player) {
  if (!player.onMap || !(player.state & RoleState::fighting)) return;
  bool hunted = false;
  for (auto& [id, monster] : player.field->monsters) {
    if (!monster.alive() || monster.target != player.id) continue;
    if (inTheWild(*player.field) && monster.hp == monster.powers.maxHP) world.monsters.letGo(monster);
    else hunted = true;
  }
  if (!hunted) calm(player);
}

bool Fight::inTheWild(const Field& field) {
  using Maps = MapTemplateList;
  return !field.instance && !Maps::isSkyDreamLand(field.mapId) && !Maps::isWorldBossMap(field.mapId) &&
         !Maps::isJingyinBossMap(field.mapId);
}

// How much health the player regains at a time, in percent. The character window shows the same number.
static int recoveryOf(const Hero& hero) {
  constexpr int WITHOUT_VIP = 10;
  auto* vip = allTemplates::vipTemplateList->getTemplate(hero.vipLevel());
  return vip ? vip->recoverHp : WITHOUT_VIP;
}

void Fight::step() {
  for (auto& [id, player] : world.players) {
    if (!player->onMap || !player->alive() || world.now - player->foughtAt < CALM_AFTER) continue;
    if (player->state & RoleState::fighting) calm(*player);
    if (player->hp < player->powers.maxHP && world.now - healedAt_[*player] >= HEAL_EVERY) {
      healedAt_[*player] = world.now;
      heal(*player, int64_t{player->powers.maxHP} * recoveryOf(player->hero) / 100 + 1);
    }
  }
}

void Fight::relive(Player& player, int kind) {
  if (player.alive() || !player.field) return;
  bool here = kind == PlayerReliveRequest::inPlace;
  if (here && !(takeFreeRevival && takeFreeRevival(player)) && !world.pay(player, {gold(RELIVE_PRICE)})) return;
  constexpr int64_t SPARED = 5000;  // ms of protection, because the client does not show the enemies nearby yet
  player.state = RoleState::common;
  if (player.side != 0) player.safeUntil = world.now + SPARED;
  if (here) {
    player.hp = player.powers.maxHP;
    return world.tell(player, MessageType::PLAYER_RELIVE, PlayerRelive{player.id, player.place.x, player.place.y, player.hp});
  }
  player.hp = player.lifeAfterReturn();
  world.travel.go(player, *player.field, player.risesAt.value_or(world.travel.entry(*player.field)));
}

}  // namespace sandbox
