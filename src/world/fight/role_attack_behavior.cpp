/*
 * Plays one cast at a time with a frame counter that runs up to the skill's longest delay.
 * `init()` stores the record and starts `tick()`, which turns the figure in frame 0 and shows the
 * effects and shakes the screen when the counter reaches their delays. Frame 0 must come first,
 * because it chooses the `effectTarget_` that `showEffects()` needs.
 */
#include "world/fight/role_attack_behavior.h"

#include <cmath>

#include "core/global_data.h"
#include "core/global_manager.h"
#include "core/ticks.h"
#include "data/model/game_setting.h"
#include "data/static/hero/skill_template.h"
#include "data/static/world/direct_type.h"
#include "data/static/world/effect_template.h"
#include "engine/scene/node.h"
#include "ui/kit/effects/effect_creator.h"
#include "ui/kit/effects/effect_on.h"
#include "world/fight/attack_behavior_list.h"
#include "world/objects/scene_info.h"
#include "world/scene/map_controller.h"

void RoleAttackBehavior::init(const BehaviorInfo& record) {
  ticks().removeTick(&RoleAttackBehavior::tick, this);
  // `frame_` is the next frame to play, so effects with a delay of 3 are still due while it is 3
  // and have been shown once it is 4. This must happen before `record_` and `skill_` are replaced.
  if (skill_ && frame_ <= skill_->hitEffectDelay && figure_.getNode().parent()) {
    if (frame_ == 0) turnAndAttack();
    showEffects();
  }
  record_ = record;
  frame_ = 0;
  skill_ = allTemplates::skillTemplateList->getTemplate(record.skillTemplateId);
  if (!skill_ || !figure_.getNode().parent()) return;
  // A skill without delays is played completely within this call and needs no tick.
  if (skill_->getMaxHitDelay() > 0) ticks().addTick(&RoleAttackBehavior::tick, this);
  else tick();
}

void RoleAttackBehavior::tick() {
  if (!figure_.getNode().parent()) {
    skill_ = nullptr;
    return ticks().removeTick(&RoleAttackBehavior::tick, this);
  }
  if (frame_ == 0) turnAndAttack();
  if (frame_ == skill_->hitEffectDelay) showEffects();
  if (frame_ == skill_->shakeDelay && skill_->isShake && record_.attackIsSelf()) shakeScreen();
  ++frame_;
  if (frame_ > skill_->getMaxHitDelay()) ticks().removeTick(&RoleAttackBehavior::tick, this);
}

void RoleAttackBehavior::turnAndAttack() {
  auto target = sceneInfo().getAttackableRoleInfo(record_.behitType, record_.behitId);
  effectTarget_ = record_.aimedPosition;
  // Chosen once per cast: a target that moves before the effects appear does not change where they
  // go.
  if (!effectTarget_ && target && target->behaviors) effectTarget_ = target->behaviors->getBehitPos();
  bool isOther = target && target.get() != &role_;
  // Turns towards the other fighter's feet, because hits land above them.
  Point position = role_.getPosition();
  Point faced = isOther ? target->getPosition() : effectTarget_.value_or(position);
  Point from = MapPoint::of(position), to = MapPoint::of(faced);
  // A small vertical difference counts as none, so the figure looks straight sideways. If x is
  // equal too, it keeps its direction.
  if (std::abs(to.y - from.y) < GlobalData::MAX_SIDEWAYS_OFFSET) to.y = from.y;
  if (from != to) role_.updateDir(DirectType::getDir(from, to));
  if (skill_->isAttack() && skill_->playAction) figure_.playAttack();
  else figure_.cancelAnima();
}

void RoleAttackBehavior::showEffects() {
  if (!models::gameSetting->effectToggle || !figure_.getFigureVisible() || !effectTarget_) return;
  auto* player = dynamic_cast<ScenePlayerInfo*>(&role_);
  if (player && skill_->showWeaponEffect) {
    auto weaponEffect = EffectTemplateList::getWeaponEffectAndScale(player->getCareer(), role_.getDir());
    if (auto effect = playEffectOn(figure_.getNode(), weaponEffect.id, 3))
      effect->scale(effect->scale().x * static_cast<float>(weaponEffect.scaleX), effect->scale().y);
  }
  auto effect = globalManager.effectCreator->setEffect(skill_->attackEffect, role_.getPosition(), *effectTarget_);
  // Drops references to effects that no longer exist, so that the list does not grow with each
  // cast.
  std::erase_if(lastingEffects_, [](auto& each) { return !each; });
  if (effect && effect->info().time > 0) lastingEffects_.emplace_back(effect);
}

void RoleAttackBehavior::cancel() {
  ticks().removeTick(&RoleAttackBehavior::tick, this);
  skill_ = nullptr;
  for (auto& effect : std::exchange(lastingEffects_, {}))
    if (effect) effect->dispose();
}
