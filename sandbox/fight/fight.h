#pragma once
// Combat: attacks, damage, death and revival.
#include <vector>

#include "sandbox/kept.h"

struct AttackRequest;
struct SkillTemplateInfo;

namespace sandbox {

class Fight : public Topic {
 public:
  explicit Fight(World& theWorld);
  void step() override;  // ends the fighting state of players after a while, and heals them
  void strike(Fighter& by, const std::vector<Fighter*>& targets, const SkillTemplateInfo& skill, int level, MapPoint at);
  // An attack by the owner's pet or child companion. `kind` is a SceneObjType.
  void followerAttack(Player& owner, int kind, const Powers& powers, const SkillTemplateInfo& skill, const AttackRequest& request);
  void heal(Player& player, int64_t hp);
  // Makes unhurt monsters stop hunting the player if inTheWild() is true for the map. Then ends the player's fighting state, unless other
  // monsters still hunt the player.
  void endIfWon(Player& player);
  // Whether this is an ordinary map: no dungeon, no boss map, and no realm of the sky dream land, where a hero's time is limited.
  static bool inTheWild(const Field& field);
  static const SkillTemplateInfo* plainSkill(int career);  // the basic attack of a career; career 0 = monsters

  PerVisit<std::map<int, int64_t>> skillUsedAt;  // by skill id: time in ms of the last use
  // Uses up one of the free revivals that the player's VIP level gives every day. Returns false if none is left. Set by VipPrivileges.
  std::function<bool(Player&)> takeFreeRevival;
  // Uses a skill that a dungeon lends to its players. Returns true if the dungeon has handled the skill, which then is no attack. Set by
  // Copies.
  std::function<bool(Player& by, Player& target, int skillId)> castLent;

 private:
  void attack(Player& player, const AttackRequest& request);
  void aim(Player& player, Fighter& by, const SkillTemplateInfo& skill, int level, const AttackRequest& request);
  bool mayAttack(const Player& player, const Player& other) const;
  void wounded(Fighter& target, Fighter& by, int damage);
  void calm(Player& player);
  void relive(Player& player, int kind);

  PerVisit<std::map<std::pair<int, int>, int64_t>> cooledAt_;  // by attacker's kind and skill id: time in ms when it has cooled down
  PerVisit<int64_t> healedAt_;                                 // time in ms at which the player last regained health
};

}  // namespace sandbox
