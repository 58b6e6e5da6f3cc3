/*
 * Plays a received hit in step with the skill's delays. `init()` stores the record, and `tick()`
 * calls `showDueParts()` once per frame until the longest delay has passed. The reaction depends
 * on the fighter's state: a dead one loses its cast and may slide away, a living one may shake,
 * select a target and show tips. The push back and the death slide both go through
 * `otherDoJump()`, so the jump animation moves the figure.
 */
#include "world/fight/role_behit_behavior.h"

#include <cmath>

#include "core/global_manager.h"
#include "core/markup.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/ticks.h"
#include "data/model/game_setting.h"
#include "data/static/copies/copy_rules.h"
#include "data/static/hero/skill_template.h"
#include "data/static/world/direct_type.h"
#include "engine/scene/node.h"
#include "ui/kit/effects/effect_creator.h"
#include "world/fight/attack_behavior_list.h"
#include "world/fight/scene_blood_view.h"
#include "world/objects/scene_info.h"
#include "world/scene/map_controller.h"

namespace {
constexpr float DEATH_SLIDE_DISTANCE = 200;  // in pixels

SceneBloodView::Source sourceOf(const BehaviorInfo& record) {
  if (!record.attackIsSelf()) return SceneBloodView::Enemy;
  switch (record.attackType) {
    case SceneObjType::pet: return SceneBloodView::Pet;
    case SceneObjType::child: return SceneBloodView::Child;
    default: return SceneBloodView::Player;
  }
}
}  // namespace

void RoleBehitBehavior::init(const BehaviorInfo& record) {
  // This still needs the old record, so it must run before the record is replaced. If the figure
  // is not on the map, the rest of the old hit is dropped.
  if (skill_ && figure_.getNode().parent()) showDueParts(true);
  record_ = record;
  frame_ = 0;
  skill_ = allTemplates::skillTemplateList->getTemplate(record.skillTemplateId);
  if (skill_) ticks().addTick(&RoleBehitBehavior::tick, this);
}

// With a delay of 4 this is true while `frame_` is 0 to 4, and false from 5 on, when `react()` has
// run.
bool RoleBehitBehavior::isHitPending() const { return skill_ && frame_ <= skill_->behitActionDelay; }

void RoleBehitBehavior::tick() {
  // The bound is inclusive so that a part due in the last frame is still played; the call after it
  // cleans up. A tick left from an earlier hit also ends here if the new skill id is unknown.
  if (skill_ && frame_ <= skill_->getMaxBehitDelay() && figure_.getNode().parent()) {
    showDueParts(false);
    ++frame_;
  } else {
    skill_ = nullptr;
    ticks().removeTick(&RoleBehitBehavior::tick, this);
  }
}

void RoleBehitBehavior::showDueParts(bool includesLater) {
  auto& skill = *skill_;
  // At frame 3, a part with delay 5 is shown early if later parts are included; one with delay 2
  // was shown already and is not repeated.
  auto isDue = [&](int delay) { return includesLater ? frame_ <= delay : frame_ == delay; };
  bool effects = models::gameSetting->effectToggle && figure_.getFigureVisible();
  if (isDue(skill.behitActionDelay)) react();
  if (isDue(skill.behitEffectDelay) && effects)
    globalManager.effectCreator->setEffect(skill.behitEffect, figure_.getBehitPos(), figure_.getBehitPos());
  bool concernsSelf = record_.attackIsSelf() || record_.behitIsSelf();
  if (isDue(skill.bloodDelay) && figure_.getFigureVisible() && concernsSelf) SceneBloodView::show(role_, record_.hits, sourceOf(record_));
  if (isDue(skill.hitBackDelay) && record_.hitBack > JumpType::none) otherDoJump(role_, record_.hitBackPos, record_.hitBack);
  if (isDue(skill.shakeDelay) && skill.isShake && record_.behitIsSelf()) shakeScreen();
}

void RoleBehitBehavior::react() {
  if (role_.stateInfo.getIsDead() || role_.getCurrentHp() <= 0) {
    role_.behaviors->cancelAttack();
    return slideAway();
  }
  if (skill_->isAttack() && role_.getObjType() != SceneObjType::player) role_.behaviors->doRoleShake();
  if (record_.behitIsSelf()) reactToOwnHit();
  if (record_.attackIsSelf()) showTip("scene.attackTips3", "scene.attackTips4", record_.behitName);
}

// The local player or a companion was hit: if the player has no target, the attacker becomes the target.
void RoleBehitBehavior::reactToOwnHit() {
  auto& scene = sceneInfo();
  auto& self = scene.scenePlayerList.selfPlayer;
  if (!scene.getCurrentSelectObjInfo()) {
    auto attacker = scene.getAttackableRoleInfo(record_.attackType, record_.attackId);
    if (attacker && attacker->canBeSelect()) scene.setCurrentSelectObjInfo(attacker);
  }
  showTip("scene.attackTips1", "scene.attackTips2", record_.attackName);
  bool byPlayer = record_.attackType == SceneObjType::player && record_.behitType == SceneObjType::player;
  if (self) self->attackerIds.insert(record_.attackId);
  // The collect id is reset only if a player hit the player, not a companion, and only where the
  // rules of the current copy allow it.
  if (byPlayer && self && CopyRules::isCanStopColl(globalData.currentCopyId)) self->setCollectId(-1);
}

// A monster killed by the local player or a companion slides away from the attacker.
void RoleBehitBehavior::slideAway() {
  if (role_.getObjType() != SceneObjType::monster || !record_.attackIsSelf()) return;
  auto attacker = sceneInfo().getAttackableRoleInfo(record_.attackType, record_.attackId);
  if (!attacker) return;
  double angle = DirectType::getRadian(attacker->getPosition(), role_.getPosition());
  Point away{static_cast<float>(std::cos(angle)), static_cast<float>(std::sin(angle))};
  // Angle 0 gives (1, 0), so a monster at (500, 300) lands at (700, 300). A push lasts 10 frames,
  // which makes 20 pixels per frame, and the monster faces against its movement.
  otherDoJump(role_, role_.getPosition() + away * DEATH_SLIDE_DISTANCE, JumpType::push);
}

// Tells who has used a skill of the quiz dungeon on whom. Such a skill holds its target in place or moves it.
void RoleBehitBehavior::showTip(const char* holdTipKey, const char* moveTipKey, const std::string& name) const {
  int skill = record_.skillTemplateId;
  // The name is escaped so that characters in it are not read as markup.
  if (SkillTemplateList::isDatiSkill(skill))
    notice().showTip(texts(skill == SkillTemplateList::DATISKILL1 ? holdTipKey : moveTipKey, escapeMarkup(name)));
}
