#pragma once
// Combat: attacks, damage, death and revival.
#include <vector>

#include "protocol/pk_mode.h"
#include "sandbox/saved_data.h"

struct AttackRequest;
struct SkillTemplateInfo;

namespace sandbox {

// One use of a skill, whoever it hits.
struct Blow {
  Fighter& attacker;
  const SkillTemplateInfo& skill;
  int skillLevel = 1;
  // Above 0, it is a heavy blow. It never misses and leaves a wound. Whatever the target's armour, it costs at least this part of the full
  // health, and 1 % more for each level that the attacker is above the target.
  int minDamagePercent = 0;
};

class Fight : public Feature {
 public:
  // Buffs, by their ids in buff.txt
  static constexpr int DAZED = 2;    // no attack on the bearer misses, and each does triple damage
  static constexpr int WOUNDED = 5;  // by a heavy blow: healing skills restore little

  explicit Fight(World& theWorld);
  void step() override;          // ends the fighting state of players after a while, and heals them
  void stepMap(Zone&) override;  // ends buffs
  void onSecond() override;      // heals new wounds with what a healing skill has left over
  void strike(const Blow& blow, const std::vector<Fighter*>& targets, MapPoint at);
  // The follower is the owner's pet or child companion.
  void attackWithFollower(Player& owner, SceneObjType::Type kind, const Powers& powers, const SkillTemplateInfo& skill,
                          const AttackRequest& request);
  void heal(Player& player, int64_t hp);
  // Until the time is over, the bearer dies or leaves the map. Clients show the icon and the effect that the tables give the buff.
  void addBuff(Fighter& bearer, int buffId, int64_t durationMs);
  void removeBuff(Fighter& bearer, int buffId);
  // On ordinary maps, unhurt monsters stop hunting the player first.
  void endFightUnlessHunted(Player& player);
  static bool isBossMap(const Zone& zone);  // of a world boss or an elite boss
  // No dungeon, no boss map, and no realm of the sky dream land, where a hero's time is limited.
  static bool isOrdinaryMap(const Zone& zone);
  static const SkillTemplateInfo* basicAttackOf(Career career);  // careerNone = monsters
  // The mode that clients show. In the realms of the sky dream land, everybody can be attacked, whatever mode the hero has chosen.
  static PKmodeType::Mode modeOf(const Hero& hero);

  PerVisit<std::map<int, int64_t>> skillUsedAtMs;  // by skill id
  // Uses up one of the free revivals that the player's VIP level gives every day. Returns false if none is left. Set by VipPrivileges.
  std::function<bool(Player&)> takeFreeRevival;
  // Uses a skill that a dungeon lends to its players. Returns true if the dungeon has handled the skill, which then is no attack. Set by
  // Copies.
  std::function<bool(Player& attacker, Player& target, int skillId)> castCopySkill;

 private:
  // What a healing skill could not restore, because the hero lacked less. It heals new wounds until it expires.
  struct SpareHealing {
    int64_t hp = 0, expiresAtMs = 0;
  };

  void attack(Player& player, const AttackRequest& request);
  void useSkill(Player& player, const Blow& blow, const AttackRequest& request);
  // These return nullptr if the target is gone or must not be attacked.
  Fighter* findTarget(Player& player, const Fighter& attacker, const SkillTemplateInfo& skill, const AttackRequest& request);
  Player* findTargetPlayer(Player& player, int64_t targetId);
  Monster* findTargetMonster(Player& player, const Fighter& attacker, const AttackRequest& request);
  bool mayAttack(const Player& player, const Player& target) const;
  void reportHit(Fighter& target, Fighter& attacker, int damage);
  void endFightingState(Player& player);  // also of all followers that have attacked
  void revive(Player& player, int kind);
  bool payForRevivalInPlace(Player& player);

  PerVisit<std::map<std::pair<SceneObjType::Type, int>, int64_t>> cooledAtMs_;  // by attacker's kind and skill id
  PerVisit<int64_t> healedAtMs_;
  PerVisit<SpareHealing> spareHealing_;
};

}  // namespace sandbox
