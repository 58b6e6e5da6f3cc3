#pragma once
// Combat: attacks, damage, death and revival.
#include <vector>

#include "sandbox/saved_data.h"

struct AttackRequest;
struct SkillTemplateInfo;

namespace sandbox {

class Fight : public Feature {
 public:
  explicit Fight(World& theWorld);
  void step() override;  // ends the fighting state of players after a while, and heals them
  void strike(Fighter& attacker, const std::vector<Fighter*>& targets, const SkillTemplateInfo& skill, int level, MapPoint at);
  // The follower is the owner's pet or child companion; `kind` is its SceneObjType.
  void attackWithFollower(Player& owner, int kind, const Powers& powers, const SkillTemplateInfo& skill, const AttackRequest& request);
  void heal(Player& player, int64_t hp);
  // On ordinary maps, unhurt monsters stop hunting the player first.
  void endFightUnlessHunted(Player& player);
  // No dungeon, no boss map, and no realm of the sky dream land, where a hero's time is limited.
  static bool isOrdinaryMap(const Zone& zone);
  static const SkillTemplateInfo* basicAttackOf(int career);  // career 0 = monsters

  PerVisit<std::map<int, int64_t>> skillUsedAtMs;  // by skill id
  // Uses up one of the free revivals that the player's VIP level gives every day. Returns false if none is left. Set by VipPrivileges.
  std::function<bool(Player&)> takeFreeRevival;
  // Uses a skill that a dungeon lends to its players. Returns true if the dungeon has handled the skill, which then is no attack. Set by
  // Copies.
  std::function<bool(Player& attacker, Player& target, int skillId)> castCopySkill;

 private:
  void attack(Player& player, const AttackRequest& request);
  void useSkill(Player& player, Fighter& attacker, const SkillTemplateInfo& skill, int level, const AttackRequest& request);
  // These return nullptr if the target is gone or must not be attacked.
  Fighter* findTarget(Player& player, const Fighter& attacker, const SkillTemplateInfo& skill, const AttackRequest& request);
  Player* findTargetPlayer(Player& player, int64_t targetId);
  Monster* findTargetMonster(Player& player, const Fighter& attacker, const AttackRequest& request);
  bool mayAttack(const Player& player, const Player& target) const;
  void reportHit(Fighter& target, Fighter& attacker, int damage);
  void endFightingState(Player& player);  // also of all followers that have attacked
  void relive(Player& player, int kind);
  bool payForRevivalInPlace(Player& player);

  PerVisit<std::map<std::pair<int, int>, int64_t>> cooledAtMs_;  // by attacker's kind and skill id
  PerVisit<int64_t> healedAtMs_;
};

}  // namespace sandbox
