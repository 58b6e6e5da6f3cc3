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
  void step() override;  // calms down, heals
  void strike(Fighter& by, const std::vector<Fighter*>& targets, const SkillTemplateInfo& skill, int level, MapPoint at);
  // A blow of his pet or child. `kind` is of SceneObjType.
  void followerAttack(Player& owner, int kind, const Powers& powers, const SkillTemplateInfo& skill, const AttackRequest& request);
  void heal(Player& player, int64_t hp);
  void endIfWon(Player& player);                           // at once, unless a monster that he has wounded is still after him
  static bool inTheWild(const Field& field);               // where the story leads: in no copy, no realm and no boss's lair
  static const SkillTemplateInfo* plainSkill(int career);  // the basic attack; career 0: what monsters strike with

  PerVisit<std::map<int, int64_t>> skillUsedAt;                           // ms
  std::function<bool(Player&)> takeFreeRevival;                           // of a privilege: true if the hero had one left
  std::function<bool(Player& by, Player& target, int skillId)> castLent;  // true: the copy has dealt with it, and it is no blow

 private:
  void attack(Player& player, const AttackRequest& request);
  void aim(Player& player, Fighter& by, const SkillTemplateInfo& skill, int level, const AttackRequest& request);
  bool mayAttack(const Player& player, const Player& other) const;
  void wounded(Fighter& target, Fighter& by, int damage);
  void calm(Player& player);
  void relive(Player& player, int kind);

  PerVisit<std::map<std::pair<int, int>, int64_t>> cooledAt_;  // ms; by the kind of who strikes and the skill
  PerVisit<int64_t> healedAt_;                                 // ms
};

}  // namespace sandbox
