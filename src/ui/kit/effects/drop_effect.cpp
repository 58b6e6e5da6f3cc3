/*
 * Drops an effect, chosen by category, onto the origin of its parent. Each tick moves it faster,
 * turns it and enlarges it, until it lands upright at full size and the ticks end.
 */
#include "ui/kit/effects/drop_effect.h"

#include "core/global_manager.h"
#include "core/ticks.h"
#include "engine/base/text.h"
#include "ui/kit/effects/effect_creator.h"

namespace {
constexpr float MAX_SCALE = 1.6f;

int dropEffectId(int categoryId) {
  switch (categoryId) {
    case 270: return 101;  // copper
    case 271: return 99;
    case 272: return 102;
    default: return 98;
  }
}
}  // namespace

DropEffect::DropEffect(int categoryId, Node& parent) {
  auto effect = globalManager.effectCreator->create(dropEffectId(categoryId));
  if (!effect) return;
  effect_ = effect;
  effect->scale(currentS_);
  effect->move(0, 0);
  parent.add(*effect);
  effect->play();
  ticks().addTick(&DropEffect::tick, this);
}

DropEffect::~DropEffect() {
  // The effect is a child of the parent node, so it would stay there after this object is gone.
  if (effect_) effect_->dispose();
}

void DropEffect::tick() {
  currentY_ += speed_;
  // In move(), y grows downward: a negative currentY_ is above the resting point, and 0 is the
  // landing.
  if (!effect_ || currentY_ >= 0) {
    currentY_ = 0;
    currentR_ = 0;
    currentS_ = MAX_SCALE;
    ticks().removeTick(&DropEffect::tick, this);
  } else {
    speed_ += 1;
    currentR_ += 10 + static_cast<float>(chance::integer(1, 10));
    if (currentS_ < MAX_SCALE) currentS_ += 0.1f;
  }
  if (!effect_) return;
  effect_->move(0, currentY_);
  effect_->rotation(currentR_);
  effect_->scale(currentS_);
}
