/*
 * Runs the local player's automatic fighting from a tick per frame. Pet and child act first, then
 * a pending skill is cast, and the rest runs only while the player's state says that he is
 * attacking. Every second such frame picks up a near drop, and then either lets a patrol walk go
 * on or chooses a skill and a target. The scene's selected object is the shared target: it is set
 * here when a monster is found, and the followers and the next check read it again.
 */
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
constexpr int FRAMES_PER_FIGHT_CHECK = 2, FRAMES_PER_REPLAN = 240, MAX_IDLE_CHECKS = 30;
// Distances in pixels. Monsters are attacked up to MAX_PATROL_DISTANCE from the last reached point of the patrol route. The hero has
// reached a point of the route at a distance of PATROL_POINT_RANGE, and the position of hunted monsters at a distance of HUNT_RANGE.
constexpr float MAX_PATROL_DISTANCE = 500, PATROL_POINT_RANGE = 3, HUNT_RANGE = 100;
}  // namespace

SelfAFKBehavior::SelfAFKBehavior(WalkTester& walkTester, AttackTester& attackTester)
    : walkTester_(walkTester), attackTester_(attackTester) {
  ticks().addTick(&SelfAFKBehavior::tick, this);
}

void SelfAFKBehavior::tick() {
  auto player = selfOnMap();
  if (!player) return;
  attackWithFollowers(*player);
  attackTester_.castPendingSkill();
  if (!player->stateInfo.doingAttack()) {
    // Without this reset, a flag left over from an interrupted patrol would hold back the next
    // auto-fight until the idle limit is reached.
    isPatrolling_ = false;
    return;
  }
  ++frameCount_;
  if (frameCount_ % FRAMES_PER_FIGHT_CHECK != 0) return;
  if (auto drop = sceneInfo().sceneDropList.getNearlyCanPickItem(player->getPosition())) walkTester_.doDrop(*drop);
  // This line is reached on even frames only, so FRAMES_PER_REPLAN must stay a multiple of
  // FRAMES_PER_FIGHT_CHECK to keep its meaning.
  if (frameCount_ % FRAMES_PER_REPLAN == 0) attackTester_.clearAttackWalking();  // the target may have moved: plan the walk to it again
  // During a patrol walk without a target, no monster is looked for. A walk that got stuck is
  // given up after 30 checks at the same position, which takes 60 frames.
  if (isPatrolling_ && !sceneInfo().getCurrentSelectObjInfo()) {
    countIdleChecks(player->getPosition());
    if (idleChecks_ < MAX_IDLE_CHECKS) return;
  }
  isPatrolling_ = false;
  idleChecks_ = 0;
  if (player->getCollectId() <= 0) fight(*player);
}

void SelfAFKBehavior::countIdleChecks(Point position) {
  if (lastPos_ == position) ++idleChecks_;
  else idleChecks_ = 0;
  lastPos_ = position;
}

void SelfAFKBehavior::fight(SelfScenePlayerInfo& player) {
  bool afk = player.stateInfo.getAfk();
  auto target = sceneInfo().getCurrentSelectObjInfo();
  // A target that may not be attacked ends a single fight, whereas auto-fight drops it and looks
  // for another one below.
  if (target && !AttackRules::targetCanBeAttack(*target, !afk)) {
    if (!afk) return attackTester_.stopAFK();
    sceneInfo().setCurrentSelectObjInfo({});
    target = nullptr;
  }
  auto pendingSkill = attackTester_.getCurrentSkill();
  bool isPendingReady = pendingSkill && pendingSkill->getCanUse();
  // A ready pending skill takes precedence over the automatic choice. Without a target, this holds
  // only for a skill that is cast on the player himself.
  if (isPendingReady && (target || pendingSkill->getTemplate()->isToSelf())) return attackTester_.doAttack(pendingSkill);
  auto skill = getASkillWithoutSelect(afk);
  if (target) attackTester_.doAttack(skill);
  else if (afk) attackNearestOrPatrol(player, skill);
}

Ref<SkillItemInfo> SelfAFKBehavior::getASkillWithoutSelect(bool afk) const {
  auto& skills = *models::skillList;
  if (!CopyRules::canUseCommonOrDefaultSkill(globalData.currentCopyId)) return skills.getSkillCanUseInSpecilCopy();
  auto skill = afk ? skills.getAFKSkill() : nullptr;
  // The result may be null: when there is no auto-fight skill and the default skill is missing or
  // not ready.
  if (skill || !skills.defaultSkill || !skills.defaultSkill->getCanUse()) return skill;
  return skills.defaultSkill;
}

void SelfAFKBehavior::attackNearestOrPatrol(SelfScenePlayerInfo& player, const Ref<SkillItemInfo>& skill) {
  Point position = player.getPosition();
  auto& afk = sceneInfo().afkInfo;
  auto* patrolPoint = afk.getCurrentPathPoint();
  auto& monsters = sceneInfo().sceneMonsterList;
  // The hunted monster is taken even if it is beyond MAX_PATROL_DISTANCE; the limit applies to the
  // fallback search only.
  auto monster = afk.hunt.monsterId ? monsters.getAFKMonsterNearPoint(position, afk.hunt.monsterId) : nullptr;
  if (!monster) {
    monster = monsters.getAFKMonsterNearPoint(position);
    if (monster && patrolPoint && distance(monster->getPosition(), *patrolPoint) > MAX_PATROL_DISTANCE) monster = nullptr;
  }
  if (monster) {
    sceneInfo().setCurrentSelectObjInfo(monster);
    return attackTester_.doAttack(skill);
  }
  auto* next = afk.getNextPathPoint();
  if (!next || distance(position, *next) < (afk.hunt.monsterId ? HUNT_RANGE : PATROL_POINT_RANGE)) return;
  // Set before the call: if the callback ran at once, setting the flag afterwards would leave it
  // on with no walk under way.
  isPatrolling_ = true;
  walkTester_.walkToNextPointAFK([this] { isPatrolling_ = false; });
}

void SelfAFKBehavior::attackWithFollowers(SelfScenePlayerInfo& player) {
  auto target = sceneInfo().getCurrentSelectObjInfo();
  // Attackers of an earlier fight must not count in the next one, where they would let the
  // companions join too early.
  if (!player.stateInfo.getIsFight()) player.attackerIds.clear();
  if (!target || !player.stateInfo.getIsFight()) return;
  // Companions help only in a fight that the player or the target has begun.
  if (!player.stateInfo.doingAttack() && !player.attackerIds.contains(target->getObjId())) return;
  if (auto pet = sceneInfo().scenePetList.selfPet()) attackTester_.castFollowerSkill(*pet, models::companions->petSkills.next());
  if (auto child = sceneInfo().sceneChildList.selfChild()) attackTester_.castFollowerSkill(*child, models::childInfo->skills.next());
}
