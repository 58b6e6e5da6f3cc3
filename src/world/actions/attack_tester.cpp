/*
 * Turns taps on skills into casts and attack requests. selectSkill() hands a tap to useSkill(),
 * which makes the skill pending and then either casts it on the player or picks an enemy and
 * starts the fighting state. doAttack() casts at a target in range and otherwise walks closer
 * first. cast() starts the cooldown and plays the animation before it sends the request, without
 * waiting for an answer. The selected target is shared through sceneInfo(), while `pending_` and
 * `isWalkingToTarget_` connect the tap, the walk and the cast.
 */
#include "world/actions/attack_tester.h"

#include <algorithm>

#include "core/events/scene.h"
#include "core/events/trigger.h"
#include "core/sounds.h"
#include "data/model/child/child_info.h"
#include "data/model/companions/companions.h"
#include "data/model/hero/skill_item_list.h"
#include "data/model/server_clock.h"
#include "data/model/tasks/task_item_list.h"
#include "data/static/copies/copy_rules.h"
#include "data/static/hero/skill_template.h"
#include "data/static/world/map_template.h"
#include "engine/app/app.h"
#include "protocol/fight.h"
#include "protocol/world.h"
#include "world/actions/attack_rules.h"
#include "world/actions/walk_tester.h"
#include "world/fight/attack_behavior_list.h"
#include "world/fight/scene_skill_view.h"
#include "world/objects/scene_info.h"

namespace {
// Distances in pixels.
constexpr int EXTRA_RANGE = 40;              // an attack reaches farther than its skill says
constexpr float APPROACH_MARGIN = 33;        // a walk to the target ends inside the range of the skill
constexpr float MIN_APPROACH_DISTANCE = 67;  // from the target, unless a second attempt has to go closer

const SkillTemplateInfo* rowOf(const Ref<SkillItemInfo>& skill) { return skill ? skill->getTemplate() : nullptr; }

// Stamps the skill with the server's time, so that its cooldown runs on the same clock as the tap
// times.
void startCooldown(SkillItemInfo& skill, const std::vector<Ref<SkillItemInfo>>& others) {
  skill.setLastUseTime(serverMs());
  // A basic attack does not delay other skills, and the loop below in turn leaves basic attacks
  // out.
  if (skill.getTemplate()->isDefault()) return;
  for (auto& other : others)
    if (auto* row = rowOf(other); row && !row->isDefault()) other->setCommonCD();
}

// Whether only the short pause between two skills or two basic attacks remains. The icons do not show it, so the skill looks ready.
bool isInShortPause(const SkillItemInfo& skill) {
  // For a basic attack the whole cooldown counts as the pause. Any other skill must have no more
  // than the common cooldown left, so one that is still in its own longer cooldown does not
  // qualify.
  return skill.isInCooling() && (skill.getTemplate()->isDefault() || skill.getLeftCoolingTime() <= GlobalData::commonCD);
}

bool looksReady(const SkillItemInfo& skill) { return skill.getCanUse() || isInShortPause(skill); }

AttackRequest makeRequest(const SceneObjInfo& target, int skillId, Point aimedPosition) {
  int type = target.getObjType();
  // The request needs the type that the monster list holds for this id, not the general type used
  // in the scene.
  if (type == SceneObjType::monster) type = sceneInfo().sceneMonsterList.getMonsterServerType(target.getObjId());
  auto [x, y] = MapPoint::of(aimedPosition);
  return {target.getObjId(), type, skillId, x, y};
}

// Where hits land on the target.
Point hitPosition(const SceneObjInfo& target) {
  // The type is tested before the cast, because only monsters have a hit offset; other targets are
  // hit at their position.
  bool monster = target.getObjType() == SceneObjType::monster;
  return target.getPosition() + (monster ? static_cast<const SceneMonsterInfo&>(target).getHitOffset() : Point{});
}

void playCast(SceneAttackableInfo& caster, const SkillItemInfo& skill, const SceneObjInfo& target, Point aimedPosition) {
  // Comes before the early return, so the selection is held even for a caster that has no
  // behaviors to play.
  sceneInfo().autoChangeSelect = false;
  if (!caster.behaviors) return;
  BehaviorInfo record;
  record.attackId = caster.getObjId();
  record.attackType = caster.getObjType();
  record.skillTemplateId = skill.templateId;
  record.skillLevel = skill.level;
  record.behitId = target.getObjId();
  record.behitType = target.getObjType();
  record.aimedPosition = aimedPosition;
  caster.behaviors->doBehavior(record);
}

// cast() uses this to choose between the two kinds of attack message.
bool isLentByCopy(int skillId) {
  using List = SkillTemplateList;
  return List::isDatiSkill(skillId) || List::isDoubiSkill(skillId) || List::isYiChui(skillId) || List::isTanBao(skillId) ||
         List::isShaoLei(skillId) || List::isBangZhan(skillId);
}

// Whether the target is too far away to keep. Targets at the edge of a wide window are kept, and so are players, because they flee and are
// chased.
bool isOutOfSight(const SceneObjInfo& target) {
  // With a window 3000 wide, targets up to 1500 pixels away are kept, unless MAX_SELECT_DISTANCE
  // is greater.
  float maxDistance = std::max(SceneInfo::MAX_SELECT_DISTANCE, app().windowSize().w / 2);
  return target.getObjType() != SceneObjType::player && distance(selfOnMap()->getPosition(), target.getPosition()) > maxDistance;
}

// A skill with a distance of 100 reaches a target that is exactly 140 pixels away, but not one at
// 141.
bool isInRange(const SkillTemplateInfo& skill, const SceneObjInfo& target) {
  return distance(selfOnMap()->getPosition(), target.getPosition()) <= static_cast<float>(skill.distance + EXTRA_RANGE);
}

// If nobody is found, the selection stays as it was, even if that target is out of sight.
void selectNearestEnemy() {
  bool players = CopyRules::canSkillsAutoTargetPlayers(globalData.currentCopyId);
  Point position = selfOnMap()->getPosition();
  // The first search looks for either players or monsters, never both.
  auto enemy = sceneInfo().getNearlySelectable(position, {.players = players, .monsters = !players});
  if (!enemy && isInCopy())  // in arenas, other players are the only enemies
    enemy = sceneInfo().getNearlySelectable(position, {.players = true});
  if (enemy) sceneInfo().setCurrentSelectObjInfo(enemy);
}

// An absent or distant target is replaced at once. A near one that must not be attacked is only
// deselected, so the caller has to read the selection again and be ready for an empty one.
void replaceUnsuitableTarget() {
  auto target = sceneInfo().getCurrentSelectObjInfo();
  if (!target || isOutOfSight(*target)) return selectNearestEnemy();
  if (!AttackRules::targetCanBeAttack(*target)) sceneInfo().setCurrentSelectObjInfo({});  // the next tap selects an enemy
}
}  // namespace

AttackTester::AttackTester(WalkTester& walkTester) : walkTester_(walkTester) {
  bus().addEventListener(GlobalEventType::trigger_hangUp, &AttackTester::setAutoFight, this);
  bus().addEventListener(GlobalEventType::scene_stopAfk, &AttackTester::stopFightAndForgetSkills, this);
  bus().addEventListener(GlobalEventType::scene_changeMode, &AttackTester::requestFightMode, this);
  sceneInfo().addEventListener(GlobalEventType::scene_beforeClearData, &AttackTester::onLeaveMap, this);
  sceneInfo().addEventListener(GlobalEventType::scene_targetChange, &AttackTester::onTargetChange, this);
}

// Does nothing if a check fails, and reports no reason. Skills for the caster are handled before
// the target is looked at, so they work without a selection.
void AttackTester::doAttack(const Ref<SkillItemInfo>& skill) {
  auto player = selfOnMap();
  auto* row = rowOf(skill);
  if (!player || !row) return;
  // A walk can end without its arrival callback, for example when something else stops it. The
  // flag would then block every later attack on a target.
  if (!player->isWalking) isWalkingToTarget_ = false;
  // Repeated calls during the walk must not start it again. Skills for the caster need no walk and
  // may pass.
  if (isWalkingToTarget_ && !row->isToSelf()) return;
  if (!AttackRules::selfCanDoAttack() && !SkillTemplateList::isCanUseInSelfCantAttack(skill->templateId)) return;
  // An effect that forbids skills still leaves the basic attack.
  if (!player->buffInfo.getCanUseSkill() && !row->isDefault()) return;
  if (row->isToSelf()) return cast(skill, *player);
  auto target = sceneInfo().getCurrentSelectObjInfo();
  if (!target || !AttackRules::targetCanBeAttack(*target, true)) return;
  if (isInRange(*row, *target)) return cast(skill, *target);
  if (!sceneInfo().sceneMapList.canWalk(target->getPosition())) return;
  // A skill with a distance of 200 ends the walk 167 pixels before the target. With a distance of
  // 90, the result of 57 is raised to 67, which is still in range because the skill reaches 130.
  walkIntoRange(skill, target, std::max(static_cast<float>(row->distance) - APPROACH_MARGIN, MIN_APPROACH_DISTANCE));
}

// Walks until `stopDistance` pixels before the target. If the player has not moved and is still out of range, walks up to the target
// itself.
void AttackTester::walkIntoRange(const Ref<SkillItemInfo>& skill, const Ref<SceneObjInfo>& target, float stopDistance) {
  // doWalk() may return without starting a walk. The flag then stays set until the next doAttack()
  // finds the player standing still.
  isWalkingToTarget_ = true;
  Point start = selfOnMap()->getPosition();
  walkTester_.doWalk({globalData.currentMapId, target->getPosition()}, stopDistance,
                     [=, this, aim = WeakRef(target), id = target->getObjId()] {
                       isWalkingToTarget_ = false;
                       if (!aim || aim->getObjId() != id) return;  // the target has left the map or died: dead monsters get another id
                       bool hasMoved = selfOnMap()->getPosition() != start;
                       // The range is tested again because the target may have moved meanwhile.
                       // The second attempt passes a stop distance of 0, which fails the condition
                       // below, so there is no third one. If the player has moved but is still too
                       // far away, the next doAttack() starts a new walk.
                       if (isInRange(*skill->getTemplate(), *aim)) cast(skill, *aim);
                       else if (!hasMoved && stopDistance > 0) walkIntoRange(skill, Ref<SceneObjInfo>(*aim), 0);
                     });
}

// Needs a player on the map and a skill with a template; doAttack() has checked both.
void AttackTester::cast(const Ref<SkillItemInfo>& skill, SceneObjInfo& target) {
  auto& row = *skill->getTemplate();
  auto player = selfOnMap();
  std::optional<Point> ahead;  // a skill that carries the player forward aims at a point ahead
  // A skill with a distance of 200 aims 160 pixels ahead. If there is no such point, the target's
  // position is used.
  if (row.isForeword()) ahead = player->findPointForeword(static_cast<float>(row.distance - EXTRA_RANGE));
  Point aim = ahead.value_or(target.getPosition());
  startCooldown(*skill, models::skillList->getSkills());
  // From here on the skill no longer counts as tapped, so castPendingSkill() cannot cast it a
  // second time, and a skill tapped meanwhile moves up.
  dropPending(*skill);
  // A skill for the caster only interrupts a walk, and gathering goes on. An attack also ends the
  // gathering and reports the position even if the player stands still.
  if (row.isToSelf()) walkTester_.stopWalk();
  else walkTester_.stopMoving();
  if (!row.isDefault() && !row.isCopySkill()) SceneSkillView::show(row, aim, ColorType::COLORRED);
  sceneInfo().scenePlayerList.doRider(false);
  sounds::playSound(row.sound);
  // The animation aims at the point where the hit lands, whereas the request below carries the
  // target's plain position. For monsters the two differ by the hit offset.
  playCast(*player, *skill, target, ahead.value_or(hitPosition(target)));
  models::skillList->setAFKSkillToBack(skill);
  auto attack = makeRequest(target, skill->templateId, aim);
  if (isLentByCopy(skill->templateId)) SceneMessageSender::sendDatiPlayerAttack(attack);
  else SceneMessageSender::sendPlayerAttack(attack);
}

void AttackTester::castFollowerSkill(SceneFollowerInfo& follower, const Ref<SkillItemInfo>& skill) {
  auto* row = rowOf(skill);
  auto target = sceneInfo().getCurrentSelectObjInfo();
  if (!row || !target) return;
  if (!AttackRules::selfCanDoAttack() || !AttackRules::targetCanBeAttack(*target)) return;
  // The distance is measured from the player, not from the companion, and without the extra range:
  // a skill with a distance of 100 ends at 100.
  if (distance(selfOnMap()->getPosition(), target->getPosition()) > static_cast<float>(row->distance)) return;
  // Any follower that is not a pet is treated as a child companion.
  bool pet = follower.getObjType() == SceneObjType::pet;
  auto& skills = pet ? models::companions->petSkills : models::childInfo->skills;
  playCast(follower, *skill, *target, hitPosition(*target));
  if (pet) skills.moveToBack(skill);
  startCooldown(*skill, skills.afkSkills);
  if (!row->isDefault()) SceneSkillView::show(*row, target->getPosition(), pet ? ColorType::COLORGREEN : ColorType::COLORRED);
  auto attack = makeRequest(*target, skill->templateId, target->getPosition());
  if (pet) SceneMessageSender::sendPetAttack(attack);
  else SceneMessageSender::sendChildAttack(attack);
}

void AttackTester::selectSkill(const Ref<SkillItemInfo>& skill) {
  auto* row = rowOf(skill);
  if (!selfOnMap() || !row || selfOnMap()->getCurrentHp() <= 0) return;
  if (row->isDefault()) {
    int64_t nowMs = serverMs();
    // Must be evaluated before `lastTapMs_` is overwritten, or the interval would be zero for
    // every tap.
    bool isForLostTarget = isTapForLostTarget(nowMs);
    lastTapMs_ = nowMs;
    // Such a tap is dropped only while the attack cools down. It has still renewed `lastTapMs_`,
    // so the series continues as long as the taps follow each other quickly.
    if (isForLostTarget && !skill->getCanUse()) return;
  }
  useSkill(skill, *row);
}

// Players tap the basic attack in quick series. If the target dies during a series, the remaining taps must not attack another enemy.
bool AttackTester::isTapForLostTarget(int64_t nowMs) const {
  constexpr int64_t MAX_TAP_INTERVAL_MS = 300;
  auto target = sceneInfo().getCurrentSelectObjInfo();
  // Taps at 1000 and 1250 ms belong to one series, but one at 1300 ms would start a new one,
  // because the interval must be below 300.
  return nowMs - lastTapMs_ < MAX_TAP_INTERVAL_MS && (!target || target->getObjId() != lastTapTargetId_);
}

// Whether the player is running to the target of the pending skill, or only waits for the pause after the previous skill to end.
bool AttackTester::isPendingSkillImminent() const {
  auto* row = rowOf(pending_.current);
  // A basic attack never counts as imminent, so any other skill can take its place at once.
  if (!row || row->isDefault()) return false;
  if (isWalkingToTarget_ && selfOnMap()->isWalking) return pending_.current->getCanUse();
  return isInShortPause(*pending_.current) && selfOnMap()->stateInfo.doingAttack() && sceneInfo().getCurrentSelectObjInfo();
}

void AttackTester::useSkill(const Ref<SkillItemInfo>& skill, const SkillTemplateInfo& row) {
  if (row.isToSelf() && !looksReady(*skill)) return;  // if cast later, the skill might be useless, such as healing a player without wounds
  bool isBusy = isPendingSkillImminent();
  // A second tap on the pending skill itself goes on below, where an unsuitable target is
  // replaced.
  if (isBusy && skill != pending_.current) return useMeanwhile(skill, row);
  // Skipped for a repeated tap on an imminent skill, because makePending() would discard the skill
  // queued after it.
  if (!isBusy) makePending(skill);
  if (row.isToSelf()) useOnSelf(skill);
  else useOnTarget(*skill, row);
}

// Called while another skill is about to be cast.
void AttackTester::useMeanwhile(const Ref<SkillItemInfo>& skill, const SkillTemplateInfo& row) {
  // A ready skill for the caster is cast immediately and leaves the pending skill in place. Other
  // skills are queued, and a later tap overwrites an earlier one, since there is room for only
  // one.
  if (row.isToSelf() && skill->getCanUse()) doAttack(skill);
  else if (!row.isDefault()) pending_.next = skill;  // a basic attack is not kept, because it is repeated automatically
}

void AttackTester::makePending(const Ref<SkillItemInfo>& skill) {
  pending_.next = nullptr;  // was meant for the previous target
  // Listeners hear only of a real change, not of repeated taps.
  if (pending_.current == skill) return;
  pending_.current = skill;
  sceneInfo().dispatch(GlobalEventType::scene_skillChange);
}

void AttackTester::useOnSelf(const Ref<SkillItemInfo>& skill) {
  pending_.isKeptAfterFight = isInShortPause(*skill);
  // useSkill() has let only skills through that look ready, so this one waits for the short pause
  // and is left to castPendingSkill().
  if (!skill->getCanUse()) return;
  doAttack(skill);
  dropPending(*skill);  // even if it could not be cast
}

void AttackTester::useOnTarget(const SkillItemInfo& skill, const SkillTemplateInfo& row) {
  replaceUnsuitableTarget();
  auto target = sceneInfo().getCurrentSelectObjInfo();
  if (row.isDefault() && target) lastTapTargetId_ = target->getObjId();
  // During a fight the basic attack comes again by itself, so there is no need to keep the tap.
  bool isRepeatedAnyway = row.isDefault() && selfOnMap()->stateInfo.doingAttack();
  pending_.isKeptAfterFight = target && looksReady(skill) && !isRepeatedAnyway;
  // This only sets the fighting state; the cast itself takes place in doAttack().
  if (skill.getCanUse()) startAttack();
}

void AttackTester::dropPending(const SkillItemInfo& skill) {
  // Skills are compared by identity. Casting a skill that is not pending leaves both tapped skills
  // untouched.
  if (pending_.current.get() == &skill) pending_.current = std::exchange(pending_.next, nullptr);
}

void AttackTester::castPendingSkill() {
  // A copy, because casting replaces `pending_.current`; a reference would then name the next
  // skill or none.
  auto skill = pending_.current;
  auto* row = rowOf(skill);
  if (!row || !pending_.isKeptAfterFight) return;
  // Goes through useSkill() again instead of casting directly, so that a new target is found if
  // the old one is gone.
  if (!isInShortPause(*skill) && !selfOnMap()->stateInfo.doingAttack()) useSkill(skill, *row);
}

void AttackTester::selectCollect() {
  if (!selfOnMap()) return;
  auto object = sceneInfo().getCurrentSelectObjInfo();
  if (!object || object->getObjType() != SceneObjType::collect)
    object = sceneInfo().getNearlySelectable(selfOnMap()->getPosition(), {.collects = true});
  // The conversion is valid because the object either passed the type test above or came from a
  // search for such objects only.
  if (object) walkTester_.walkToCollect(Ref<SceneCollectInfo>(static_cast<SceneCollectInfo*>(object.get())));
}

void AttackTester::setAutoFight(bool on) {
  if (on) startAFK();
  else stopFightAndForgetSkills();
}

void AttackTester::startAFK() {
  if (!selfOnMap() || !MapTemplateList::canAFK(globalData.currentMapId)) return;
  isWalkingToTarget_ = false;
  selfOnMap()->setCollectId(-1);
  sceneInfo().afkInfo.hunt = {};
  selfOnMap()->stateInfo.setAfk();
}

void AttackTester::stopAFK() {
  models::taskItemList->isGrinding = false;
  if (!selfOnMap()) return;
  isWalkingToTarget_ = false;
  selfOnMap()->stateInfo.setCommon();
}

void AttackTester::onJoystickSteer() {
  // Must come before stopAFK(), which resets the state tested here. A skill that waits for the
  // pause keeps its mark.
  if (selfOnMap()->stateInfo.doingAttack() && pending_.current && !isInShortPause(*pending_.current)) pending_.isKeptAfterFight = false;
  stopAFK();
}

void AttackTester::onTargetChange() {
  // Only a walk towards an enemy depends on the selection; other walks go on.
  if (!isWalkingToTarget_) return;
  isWalkingToTarget_ = false;
  walkTester_.stopWalk();
}

void AttackTester::onLeaveMap() {
  clearCurrentSkill();
  isWalkingToTarget_ = false;
}

void AttackTester::stopFightAndForgetSkills() {
  clearCurrentSkill();
  stopAFK();
}

void AttackTester::startAttack() {
  if (!selfOnMap()) return;
  isWalkingToTarget_ = false;
  selfOnMap()->setCollectId(-1);
  // In auto-fight the state stays as it is, because setAttack() would replace it and end
  // auto-fight after this target.
  if (!selfOnMap()->stateInfo.getAfk()) selfOnMap()->stateInfo.setAttack();
}

// Only asks the server; the mode is not changed here.
void AttackTester::requestFightMode(PKmodeType::Mode mode) {
  if (AttackRules::canChange(mode)) SceneMessageSender::sendChangePKmode(mode);
}
