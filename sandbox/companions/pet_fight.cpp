// The pet attacks its owner's target, with the skills that its stage has unlocked.
#include "data/static/companions/companion_template.h"
#include "data/static/hero/skill_template.h"
#include "protocol/fight.h"
#include "sandbox/companions/companions.h"
#include "sandbox/fight/fight.h"

namespace sandbox {

class PetFight : public Topic {
 public:
  explicit PetFight(World& theWorld) : Topic(theWorld) { on(MessageType::PET_ATTACK, &PetFight::attack); }

 private:
  static bool knows(int petStage, int skillId) {
    for (int stage = 1; stage <= petStage; ++stage) {
      auto* row = allTemplates::petTemplateList->getTemplate(stage);
      if (skillId == CompanionFacts::PET_DEFAULT_SKILL || (row && row->skillId == skillId)) return true;
    }
    return false;
  }

  void attack(Player& player, const AttackRequest& request) {
    auto& companions = world.topic<Companions>();
    auto* skill = allTemplates::skillTemplateList->getTemplate(request.skillId);
    if (!skill || !knows(companions.read(player.hero, CompanionKind::pet).stage, request.skillId))
      return world.complain(player, "lets its pet strike with a skill that it does not have");
    auto values = companions.allGiven(player.hero, CompanionKind::pet);
    if (auto* own = allTemplates::petExpTemplateList->getTemplate(player.level)) addProperties(values, own->baseAttrs);
    Attributes attributes;
    attributes.add(values, skill->isDefault() ? 1 : 2);
    Powers powers = attributes.powers();
    // A pet hits no harder than its owner. Otherwise, with everything that can be bought for it, one hit would kill any hero.
    for (auto power : {&Powers::attack, &Powers::proAttack, &Powers::hurt}) powers.*power = std::min(powers.*power, player.powers.*power);
    world.fight.followerAttack(player, SceneObjType::pet, powers, *skill, request);
  }
};

template class Listed<PetFight>;

}  // namespace sandbox
