#include "world/fight/self_afk_behavior.h"

#include <utility>

#include "core/ticks.h"
#include "data/model/child/child_info.h"
#include "data/model/companions/companions.h"
#include "data/model/hero/skill_item_list.h"
#include "data/model/system_date_info.h"
#include "data/static/copies/copy_rules.h"
#include "data/static/hero/skill_template.h"
#include "world/actions/attack_rules.h"
#include "world/actions/attack_tester.h"
#include "world/actions/walk_tester.h"
#include "world/objects/scene_info.h"

namespace {
constexpr int FRAMES_PER_STEP = 2, FRAMES_PER_ROUTE = 240, GIVE_UP = 30;
// Distances in pixels. Monsters are attacked up to NEAR_ROUND from the last reached point of the patrol route. The hero has reached a point
// of the route at a distance of AT_POINT, and the place of hunted monsters at a distance of AT_HUNT.
constexpr float NEAR_ROUND = 500, AT_POINT = 3, AT_HUNT = 100;
}  // namespace

SelfAFKBehavior::SelfAFKBehavior(WalkTester& walkTester, AttackTester& attackTester)
    : walkTester_(walkTester), attackTester_(attackTester) {
  ticks().addTick(&SelfAFKBehavior::tick, this);
}

void SelfAFKBehavior::tick() {
  auto player = selfOnMap();
  if (!player) return;
  followersFight(*player);
  attackTester_.castExpected();
  if (!player->stateInfo.doingAttack()) findingTarget_ = false;
  else if (++frameCount_ % FRAMES_PER_STEP == 0) {
    if (auto drop = sceneInfo().sceneDropList.getNearlyCanPickItem(player->getPosition())) walkTester_.doDrop(*drop);
    if (frameCount_ % FRAMES_PER_ROUTE == 0) attackTester_.clearAttackWalking();  // the target may have moved: plan the walk to it again
    if (findingTarget_ && !sceneInfo().getCurrentSelectObjInfo() && isOnItsWay(player->getPosition())) return;
    findingTarget_ = false;
    standFrame_ = 0;
    if (player->getCollectId() <= 0) fight(*player);
  }
}

bool SelfAFKBehavior::isOnItsWay(Point place) {
  if (std::exchange(lastPos_, place) != place) standFrame_ = 0;
  else ++standFrame_;
  return standFrame_ < GIVE_UP;
}

void SelfAFKBehavior::fight(SelfScenePlayerInfo& player) {
  bool afk = player.stateInfo.getAfk();
  auto target = sceneInfo().getCurrentSelectObjInfo();
  if (target && !AttackRules::targetCanBeAttack(*target, !afk)) {
    if (!afk) return attackTester_.stopAFK();
    sceneInfo().setCurrentSelectObjInfo({});
    target = nullptr;
  }
  auto chosen = attackTester_.getCurrentSkill();
  if (chosen && chosen->getCanUse() && (target || chosen->getTemplate()->isToSelf())) return attackTester_.doAttack(chosen);
  auto skill = getASkillWithoutSelect(afk);
  if (target) attackTester_.doAttack(skill);
  else if (afk) search(player, skill);
}

Ref<SkillItemInfo> SelfAFKBehavior::getASkillWithoutSelect(bool afk) const {
  auto& skills = *models::skillList;
  if (!CopyRules::canUseCommonOrDefaultSkill(globalData.currentCopyId)) return skills.getSkillCanUseInSpecilCopy();
  auto skill = afk ? skills.getAFKSkill() : nullptr;
  if (skill || !skills.defaultSkill || !skills.defaultSkill->getCanUse()) return skill;
  return skills.defaultSkill;
}

void SelfAFKBehavior::search(SelfScenePlayerInfo& player, const Ref<SkillItemInfo>& skill) {
  Point place = player.getPosition();
  auto& afk = sceneInfo().afkInfo;
  auto* round = afk.getCurrentPathPoint();
  auto& monsters = sceneInfo().sceneMonsterList;
  auto monster = afk.hunt.monsterId ? monsters.getAFKMonsterNearPoint(place, afk.hunt.monsterId) : nullptr;
  if (!monster) {
    monster = monsters.getAFKMonsterNearPoint(place);
    if (monster && round && distance(monster->getPosition(), *round) > NEAR_ROUND) monster = nullptr;
  }
  if (monster) {
    sceneInfo().setCurrentSelectObjInfo(monster);
    return attackTester_.doAttack(skill);
  }
  auto* next = afk.getNextPathPoint();
  if (!next || distance(place, *next) < (afk.hunt.monsterId ? AT_HUNT : AT_POINT)) return;
  findingTarget_ = true;
  walkTester_.walkToNextPointAFK([this] { findingTarget_ = false; });
}

void SelfAFKBehavior::followersFight(SelfScenePlayerInfo& player) {
  auto target = sceneInfo().getCurrentSelectObjInfo();
  if (!player.stateInfo.getIsFight()) player.struckBy.clear();
  if (!target || !player.stateInfo.getIsFight()) return;
  // Companions help only in a fight that the player or the target has begun.
  if (!player.stateInfo.doingAttack() && !player.struckBy.contains(target->getObjId())) return;
  if (auto pet = sceneInfo().scenePetList.selfPet()) attackTester_.followerDoAttack(*pet, models::companions->petSkills.next());
  if (auto child = sceneInfo().sceneChildList.selfChild()) attackTester_.followerDoAttack(*child, models::childInfo->skills.next());
}
