// The pet attacks its owner's target, with the skills that its stage has unlocked.
#include "data/static/companions/companion_template.h"
#include "data/static/hero/skill_template.h"
#include "protocol/fight.h"
#include "sandbox/companions/companions.h"
#include "sandbox/fight/fight.h"

namespace sandbox {

class PetFight : public Feature {
 public:
  explicit PetFight(World& theWorld) : Feature(theWorld) { on(MessageType::PET_ATTACK, &PetFight::attack); }

 private:
  static bool hasSkill(int petStage, int skillId) {
    for (int stage = 1; stage <= petStage; ++stage) {
      auto* row = allTemplates::petTemplateList->getTemplate(stage);
      if (skillId == CompanionFacts::PET_DEFAULT_SKILL_ID || (row && row->skillId == skillId)) return true;
    }
    return false;
  }

  void attack(Player& player, const AttackRequest& request) {
    auto& companions = world.feature<Companions>();
    auto* skill = allTemplates::skillTemplateList->getTemplate(request.skillId);
    if (!skill || !hasSkill(companions.read(player.hero, CompanionKind::pet).stage, request.skillId))
      return world.reportInvalidRequest(player, "lets its pet strike with a skill that it does not have");
    auto values = companions.totalProperties(player.hero, CompanionKind::pet);
    if (auto* levelRow = allTemplates::petExpTemplateList->getTemplate(player.level)) addProperties(values, levelRow->baseAttrs);
    Attributes attributes;
    attributes.add(values, skill->isDefault() ? 1 : 2);
    Powers powers = attributes.powers();
    // A pet hits no harder than its owner. Otherwise, with everything that can be bought for it, one hit would kill any hero.
    for (auto power : {&Powers::attack, &Powers::proAttack, &Powers::hurt}) powers.*power = std::min(powers.*power, player.powers.*power);
    world.fight.attackWithFollower(player, SceneObjType::pet, powers, *skill, request);
  }
};

void Features::addPetFight(World& world) { world.feature<PetFight>(); }

}  // namespace sandbox
