/*
 * Animates one dropped item as a small physics loop. The constructor starts the effect chosen by
 * category and registers tick(), which then moves, turns and enlarges it in each frame until it
 * lands and the tick removes itself.
 */
#include "world/views/drop_effect.h"

#include "core/ticks.h"
#include "engine/base/chance.h"
#include "ui/kit/effects/effect_on.h"

namespace {
constexpr float MAX_SCALE = 1.6f;

int dropEffectId(CategoryType::Category categoryId) {
  if (categoryId == CategoryType::copperType) return 101;
  if (categoryId == CategoryType::Category{271}) return 99;
  if (categoryId == CategoryType::Category{272}) return 102;
  return 98;
}
}  // namespace

DropEffect::DropEffect(CategoryType::Category categoryId, Node& parent) {
  effect_ = playEffectOn(parent, dropEffectId(categoryId));
  if (!effect_) return;
  effect_->scale(currentScale_);
  ticks().addTick(&DropEffect::tick, this);
}

DropEffect::~DropEffect() {
  if (effect_) effect_->dispose();
}

void DropEffect::tick() {
  currentY_ += speed_;
  // The speed runs from -18 up by 1 per tick, so the effect climbs to y = -171 and is back at 0 on
  // tick 37. An effect that has vanished early also ends the ticking here.
  if (!effect_ || currentY_ >= 0) {
    currentY_ = 0;
    currentRotation_ = 0;
    currentScale_ = MAX_SCALE;
    ticks().removeTick(&DropEffect::tick, this);
  } else {
    speed_ += 1;
    currentRotation_ += 10 + static_cast<float>(chance::integer(1, 10));
    if (currentScale_ < MAX_SCALE) currentScale_ += 0.1f;
  }
  if (!effect_) return;
  effect_->move(0, currentY_);
  effect_->rotation(currentRotation_);
  effect_->scale(currentScale_);
}
