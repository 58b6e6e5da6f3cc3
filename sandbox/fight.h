#pragma once
// Blows, wounds, death and standing up again.
#include <vector>

#include "sandbox/figures.h"

struct SkillTemplateInfo;

namespace sandbox {

class World;

class Fight {
 public:
  explicit Fight(World& world);
  void step();  // calms down, heals
  void strike(Fighter& by, const std::vector<Fighter*>& targets, const SkillTemplateInfo& skill, int level, MapPoint at);
  void heal(Player& player, int hp);
  static const SkillTemplateInfo* plainSkill(int career);  // the basic attack; career 0: what monsters strike with

 private:
  void attack(Player& player, const AttackRequest& request);
  bool mayAttack(const Player& player, const Player& other) const;
  void relive(Player& player, int kind);
  World& world_;
};

}  // namespace sandbox
