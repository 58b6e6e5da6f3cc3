/*
 * Writes a gained number as tinted text or as picture digits and lets it rise until its time is
 * up. show() places it in the tip layer, and the constructor registers tick(), so callers have
 * nothing to update or remove.
 */
#include "ui/kit/effects/plus_number_effect.h"

#include "core/paths.h"
#include "core/ticks.h"
#include "data/static/goods/color_type.h"
#include "engine/scene/label.h"
#include "engine/scene/sprite.h"
#include "ui/kit/windows/container_manager.h"

namespace {
constexpr double DURATION_SECONDS = 0.5, POINTS_PER_SECOND = 60;
}

void PlusNumberEffect::show(int64_t value, Point window, Look look) {
  auto effect = make<PlusNumberEffect>(value, look);
  effect->position(window);
  layers().tipContainer->add(*effect);
}

PlusNumberEffect::PlusNumberEffect(int64_t value, Look look) {
  if (look == Text) {
    auto label = make<RimLabel>();
    label->tint(ColorType::COLORGREEN);
    label->text("+" + std::to_string(value));
    add(*label);
  } else {
    auto plus = make<Sprite>();
    plus->frame("number/ui_addIcon.png");
    auto number = make<AtlasLabel>(paths::getUISource("number/ui_number2.png"), 18, 28);
    number->x(10);
    // Contains no plus sign, because that is a sprite of its own to the left.
    number->text(std::to_string(value));
    add(*plus);
    add(*number);
  }
  ticks().addTick(&PlusNumberEffect::tick, this);
}

void PlusNumberEffect::tick(double seconds) {
  passedSeconds_ += seconds;
  if (passedSeconds_ >= DURATION_SECONDS) return dispose();
  // Scaled by the elapsed time, so at any frame rate the number rises by less than 30 points in
  // its half second.
  y(y() + static_cast<float>(seconds * POINTS_PER_SECOND));
}
