#include "world/actions/attack_tester.h"

#include <algorithm>

#include "core/events/scene.h"
#include "core/events/trigger.h"
#include "core/sounds.h"
#include "data/model/child/child_info.h"
#include "data/model/companions/companions.h"
#include "data/model/hero/skill_item_list.h"
#include "data/model/system_date_info.h"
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
constexpr int REACH = 40;     // pixels by which an attack reaches farther than its skill says
constexpr float NEARER = 33;  // a walk to the target ends this many pixels inside the skill's range
constexpr float LEAST = 67;   // the walk ends at least this many pixels from the target, unless a second attempt has to go closer

const SkillTemplateInfo* rowOf(const Ref<SkillItemInfo>& skill) { return skill ? skill->getTemplate() : nullptr; }

void startCooling(SkillItemInfo& skill, const std::vector<Ref<SkillItemInfo>>& others) {
  skill.setLastUseTime(models::systemDateInfo->getSystemTime());
  if (skill.getTemplate()->isDefault()) return;
  for (auto& other : others)
    if (auto* row = rowOf(other); row && !row->isDefault()) other->setCommonCD();
}

// Whether only the short pause between two skills or two basic attacks remains. The icons do not show it, so the skill looks ready.
bool isPausing(const SkillItemInfo& skill) {
  return skill.isInCooling() && (skill.getTemplate()->isDefault() || skill.getLeftCoolingTime() <= GlobalData::commonCD);
}

AttackRequest request(const SceneObjInfo& target, int skillId, Point place) {
  int type = target.getObjType();
  if (type == SceneObjType::monster) type = sceneInfo().sceneMonsterList.getMonsterServerType(target.getObjId());
  auto [x, y] = MapPoint::of(place);
  return {target.getObjId(), type, skillId, x, y};
}

// Where hits land on the target.
Point hitPlace(const SceneObjInfo& target) {
  bool monster = target.getObjType() == SceneObjType::monster;
  return target.getPosition() + (monster ? static_cast<const SceneMonsterInfo&>(target).getHitOffset() : Point{});
}

void play(SceneAttackableInfo& caster, const SkillItemInfo& skill, const SceneObjInfo& target, Point place) {
  sceneInfo().autoChangeSelect = false;
  if (!caster.behaviors) return;
  BehaviorInfo record;
  record.attackId = caster.getObjId();
  record.attackType = caster.getObjType();
  record.skillTemplateId = skill.templateId;
  record.skillLevel = skill.level;
  record.behitId = target.getObjId();
  record.behitType = target.getObjType();
  record.skillPlace = place;
  caster.behaviors->doBehavior(record);
}

bool isLentByCopy(int skillId) {
  using List = SkillTemplateList;
  return List::isDatiSkill(skillId) || List::isDoubiSkill(skillId) || List::isYiChui(skillId) || List::isTanBao(skillId) ||
         List::isShaoLei(skillId) || List::isBangZhan(skillId);
}

// Whether the target is too far away to keep. Targets at the edge of a wide window are kept, and so are players, because they flee and are
// chased.
bool isLeftBehind(const SceneObjInfo& target) {
  float sight = std::max(SceneInfo::REACH, app().windowSize().w / 2);
  return target.getObjType() != SceneObjType::player && distance(selfOnMap()->getPosition(), target.getPosition()) > sight;
}
}  // namespace

AttackTester::AttackTester(WalkTester& walkTester) : walkTester_(walkTester) {
  bus().addEventListener(GlobalEventType::trigger_hangUp, &AttackTester::hangUp, this);
  bus().addEventListener(GlobalEventType::scene_stopAfk, &AttackTester::turnAway, this);
  bus().addEventListener(GlobalEventType::scene_changeMode, &AttackTester::changeMode, this);
  sceneInfo().addEventListener(GlobalEventType::scene_beforeClearData, &AttackTester::leave, this);
  sceneInfo().addEventListener(GlobalEventType::scene_targetChange, &AttackTester::targetChanged, this);
}

void AttackTester::doAttack(const Ref<SkillItemInfo>& skill) {
  auto player = selfOnMap();
  auto* row = rowOf(skill);
  if (!player || !row) return;
  attackWalking_ = attackWalking_ && player->isWalking;
  if (attackWalking_ && !row->isToSelf()) return;
  if (!AttackRules::selfCanDoAttack() && !SkillTemplateList::isCanUseInSelfCantAttack(skill->templateId)) return;
  if (!player->buffInfo.getCanUseSkill() && !row->isDefault()) return;
  if (row->isToSelf()) return cast(skill, *player);
  auto target = sceneInfo().getCurrentSelectObjInfo();
  if (!target || !AttackRules::targetCanBeAttack(*target, true)) return;
  if (distance(player->getPosition(), target->getPosition()) <= static_cast<float>(row->distance + REACH)) return cast(skill, *target);
  if (!sceneInfo().sceneMapList.canWalk(target->getPosition())) return;
  approach(skill, target, std::max(static_cast<float>(row->distance) - NEARER, LEAST));
}

// Walks until `stopDistance` pixels before the target. If the player has not moved and is still out of range, walks up to the target
// itself.
void AttackTester::approach(const Ref<SkillItemInfo>& skill, const Ref<SceneObjInfo>& target, float stopDistance) {
  attackWalking_ = true;
  Point start = selfOnMap()->getPosition();
  walkTester_.doWalk({globalData.currentMapId, target->getPosition()}, stopDistance,
                     [=, this, aim = WeakRef(target), id = target->getObjId()] {
                       attackWalking_ = false;
                       if (!aim || aim->getObjId() != id) return;  // the target has left the map or died: dead monsters get another id
                       Point place = selfOnMap()->getPosition();
                       if (distance(place, aim->getPosition()) <= static_cast<float>(skill->getTemplate()->distance + REACH))
                         cast(skill, *aim);
                       else if (place == start && stopDistance > 0) approach(skill, Ref<SceneObjInfo>(*aim), 0);
                     });
}

void AttackTester::cast(const Ref<SkillItemInfo>& skill, SceneObjInfo& target) {
  auto& row = *skill->getTemplate();
  auto player = selfOnMap();
  std::optional<Point> ahead;  // a skill that carries the player forward aims at a place ahead
  if (row.isForeword()) ahead = player->findPointForeword(static_cast<float>(row.distance - REACH));
  Point aim = ahead.value_or(target.getPosition());
  startCooling(*skill, models::skillList->getSkills());
  isDone(*skill);
  row.isToSelf() ? walkTester_.halt() : walkTester_.stopMoving();
  if (!row.isDefault() && !row.isCopySkill()) SceneSkillView::show(row, aim, ColorType::COLORRED);
  sceneInfo().scenePlayerList.doRider(false);
  sounds::playSound(row.sound);
  play(*player, *skill, target, ahead.value_or(hitPlace(target)));
  models::skillList->setAFKSkillToBack(skill);
  auto attack = request(target, skill->templateId, aim);
  isLentByCopy(skill->templateId) ? SceneMessageSender::sendDatiPlayerAttack(attack) : SceneMessageSender::sendPlayerAttack(attack);
}

void AttackTester::followerDoAttack(SceneFollowerInfo& follower, const Ref<SkillItemInfo>& skill) {
  auto* row = rowOf(skill);
  auto target = sceneInfo().getCurrentSelectObjInfo();
  if (!row || !target || !AttackRules::selfCanDoAttack() || !AttackRules::targetCanBeAttack(*target)) return;
  if (distance(selfOnMap()->getPosition(), target->getPosition()) > static_cast<float>(row->distance)) return;
  bool pet = follower.getObjType() == SceneObjType::pet;
  auto& skills = pet ? models::companions->petSkills : models::childInfo->skills;
  play(follower, *skill, *target, hitPlace(*target));
  if (pet) skills.setToBack(skill);
  startCooling(*skill, skills.afkSkills);
  if (!row->isDefault()) SceneSkillView::show(*row, target->getPosition(), pet ? ColorType::COLORGREEN : ColorType::COLORRED);
  auto attack = request(*target, skill->templateId, target->getPosition());
  pet ? SceneMessageSender::sendPetAttack(attack) : SceneMessageSender::sendChildAttack(attack);
}

void AttackTester::selectSkill(const Ref<SkillItemInfo>& skill) {
  auto* row = rowOf(skill);
  if (!selfOnMap() || !row || selfOnMap()->getCurrentHp() <= 0) return;
  if (row->isDefault() && isOneOfMany() && !skill->getCanUse()) return;
  fightWith(skill, *row);
}

// Players tap the basic attack in quick series. If the target dies during a series, the remaining taps must not attack another enemy.
bool AttackTester::isOneOfMany() {
  constexpr int64_t IN_SERIES = 300;  // ms
  int64_t now = models::systemDateInfo->getSystemTime();
  auto target = sceneInfo().getCurrentSelectObjInfo();
  return now - std::exchange(tappedAt_, now) < IN_SERIES && (!target || target->getObjId() != tappedFor_);
}

// Whether currentSkill_ is about to be cast: the player is running to the target, or waits for the pause after the previous skill to end.
bool AttackTester::isSkillNext() const {
  auto* row = rowOf(currentSkill_);
  if (!row || row->isDefault()) return false;
  if (attackWalking_ && selfOnMap()->isWalking) return currentSkill_->getCanUse();
  return isPausing(*currentSkill_) && selfOnMap()->stateInfo.doingAttack() && sceneInfo().getCurrentSelectObjInfo();
}

void AttackTester::fightWith(const Ref<SkillItemInfo>& skill, const SkillTemplateInfo& row) {
  bool looksReady = skill->getCanUse() || isPausing(*skill);
  if (row.isToSelf() && !looksReady) return;  // if cast later, the skill might be useless, such as healing a player without wounds
  bool waits = isSkillNext();
  if (!waits) next_ = nullptr;  // next_ was meant for the previous target
  if (currentSkill_ != skill) {
    if (waits && row.isToSelf() && skill->getCanUse()) return doAttack(skill);
    if (waits && !row.isDefault()) next_ = skill;  // a basic attack is not kept, because it is repeated automatically
    if (waits) return;
    currentSkill_ = skill;
    sceneInfo().dispatch(GlobalEventType::scene_skillChange);
  }
  if (!row.isToSelf()) {
    auto target = sceneInfo().getCurrentSelectObjInfo();
    if (!target || isLeftBehind(*target)) {
      bool players = CopyRules::skillAutoSelectPlayer(globalData.currentCopyId);
      Point place = selfOnMap()->getPosition();
      auto near = sceneInfo().getNearlySelectable(place, {.players = players, .monsters = !players});
      bool inCopy = globalData.currentCopyId > 0;  // in arenas, other players are the only enemies
      if (!near && inCopy) near = sceneInfo().getNearlySelectable(place, {.players = true});
      if (near) sceneInfo().setCurrentSelectObjInfo(near);
    } else if (!AttackRules::targetCanBeAttack(*target)) {
      sceneInfo().setCurrentSelectObjInfo({});  // the next tap selects an enemy
    }
  }
  auto target = sceneInfo().getCurrentSelectObjInfo();
  if (row.isDefault() && target) tappedFor_ = target->getObjId();
  bool isKept = looksReady && !(row.isDefault() && selfOnMap()->stateInfo.doingAttack());
  isExpected_ = row.isToSelf() ? isPausing(*skill) : isKept && target;
  if (!skill->getCanUse()) return;
  if (!row.isToSelf()) return startAttack();
  doAttack(skill);
  isDone(*skill);  // forgets the skill even if it could not be cast
}

void AttackTester::isDone(const SkillItemInfo& skill) {
  if (currentSkill_.get() == &skill) currentSkill_ = std::exchange(next_, nullptr);
}

void AttackTester::castExpected() {
  if (!isExpected_ || !currentSkill_ || isPausing(*currentSkill_) || selfOnMap()->stateInfo.doingAttack()) return;
  auto skill = currentSkill_;
  if (auto* row = rowOf(skill)) fightWith(skill, *row);
}

void AttackTester::selectCollect() {
  if (!selfOnMap()) return;
  auto object = sceneInfo().getCurrentSelectObjInfo();
  if (!object || object->getObjType() != SceneObjType::collect)
    object = sceneInfo().getNearlySelectable(selfOnMap()->getPosition(), {.collects = true});
  if (object) walkTester_.walkToCollect(Ref<SceneCollectInfo>(static_cast<SceneCollectInfo*>(object.get())));
}

void AttackTester::startAFK() {
  if (!selfOnMap() || !MapTemplateList::canAFK(globalData.currentMapId)) return;
  attackWalking_ = false;
  selfOnMap()->setCollectId(-1);
  sceneInfo().afkInfo.hunt = {};
  selfOnMap()->stateInfo.setAfk();
}

void AttackTester::stopAFK() {
  models::taskItemList->isGrinding = false;
  if (!selfOnMap()) return;
  attackWalking_ = false;
  selfOnMap()->stateInfo.setCommon();
}

void AttackTester::steerAway() {
  if (selfOnMap()->stateInfo.doingAttack() && currentSkill_ && !isPausing(*currentSkill_)) isExpected_ = false;
  stopAFK();
}

void AttackTester::targetChanged() {
  if (std::exchange(attackWalking_, false)) walkTester_.halt();
}

void AttackTester::leave() {
  clearCurrentSkill();
  attackWalking_ = false;
}

void AttackTester::turnAway() {
  clearCurrentSkill();
  stopAFK();
}

void AttackTester::startAttack() {
  if (!selfOnMap()) return;
  attackWalking_ = false;
  selfOnMap()->setCollectId(-1);
  if (!selfOnMap()->stateInfo.getAfk()) selfOnMap()->stateInfo.setAttack();
}

void AttackTester::changeMode(int mode) {
  if (AttackRules::canChange(mode)) SceneMessageSender::sendChangePKmode(mode);
}
