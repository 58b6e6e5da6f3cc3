#pragma once
// The animation of an item dropped by a monster: it is thrown up, turns, grows and lands.
#include "data/static/goods/category_type.h"
#include "ui/kit/effects/effect.h"

class DropEffect : public Owner {
 public:
  DropEffect(CategoryType::Category categoryId, Node& parent);
  ~DropEffect();

 private:
  void tick();
  WeakRef<Effect> effect_;
  float speed_ = -18, currentY_ = 0, currentRotation_ = 0, currentScale_ = 0.2f;
};
