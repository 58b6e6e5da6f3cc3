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
#include "world/fight/attack_behavior_list.h"
#include "world/objects/scene_info.h"
#include "world/scene/map_controller.h"

void RoleAttackBehavior::init(const BehaviorInfo& record) {
  ticks().removeTick(&RoleAttackBehavior::tick, this);
  if (skill_ && frame_ <= skill_->hitEffectDelay && figure_.getNode().parent()) {
    if (frame_ == 0) turnAndStrike();
    showEffects();
  }
  record_ = record;
  frame_ = 0;
  skill_ = allTemplates::skillTemplateList->getTemplate(record.skillTemplateId);
  if (!skill_ || !figure_.getNode().parent()) return;
  if (skill_->getMaxHitDelay() > 0) ticks().addTick(&RoleAttackBehavior::tick, this);
  else tick();
}

void RoleAttackBehavior::tick() {
  if (!figure_.getNode().parent()) {
    skill_ = nullptr;
    return ticks().removeTick(&RoleAttackBehavior::tick, this);
  }
  if (frame_ == 0) turnAndStrike();
  if (frame_ == skill_->hitEffectDelay) showEffects();
  if (frame_ == skill_->shakeDelay && skill_->isShake && record_.attackIsSelf()) shakeScreen();
  if (++frame_ > skill_->getMaxHitDelay()) ticks().removeTick(&RoleAttackBehavior::tick, this);
}

void RoleAttackBehavior::turnAndStrike() {
  auto struck = sceneInfo().getAttackableRoleInfo(record_.behitType, record_.behitId);
  target_ = record_.skillPlace;
  if (!target_ && struck && struck->behaviors) target_ = struck->behaviors->getBehitPos();
  bool foe = struck && struck.get() != &role_;
  // Turns towards the other fighter's feet, because the place of the hit lies above them.
  Point place = role_.getPosition(), faced = foe ? struck->getPosition() : target_.value_or(place);
  Point from = MapPoint::of(place), to = MapPoint::of(faced);
  if (std::abs(to.y - from.y) < GlobalData::BESIDE) to.y = from.y;
  if (from != to) role_.updateDir(DirectType::getDir(from, to));
  if (skill_->isAttack() && skill_->playAction) figure_.playAttack();
  else figure_.cancelAnima();
}

void RoleAttackBehavior::showEffects() {
  if (!models::gameSetting->effectToggle || !figure_.getFigureVisible() || !target_) return;
  auto* player = dynamic_cast<ScenePlayerInfo*>(&role_);
  if (player && skill_->showWeaponEffect) {
    auto swing = EffectTemplateList::getWeaponEffectAndScale(player->getCareer(), role_.getDir());
    if (auto effect = globalManager.effectCreator->create(swing.id)) {
      effect->scale(effect->scale().x * static_cast<float>(swing.scaleX), effect->scale().y);
      figure_.getNode().add(*effect, 3);
      effect->move(0, 0);
      effect->play();
    }
  }
  globalManager.effectCreator->setEffect(skill_->attackEffect, role_.getPosition(), *target_);
}
