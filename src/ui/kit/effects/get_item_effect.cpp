#include "ui/kit/effects/get_item_effect.h"

#include "core/events/scene.h"
#include "core/global_manager.h"
#include "core/ticks.h"
#include "engine/app/app.h"
#include "ui/kit/effects/effect_creator.h"

namespace {
constexpr int SHINE = 98;                              // id in the effect table
constexpr int RISES = 30, LEAVES = 60, ARRIVES = 150;  // frames from the start until the item stops rising, begins to fly, and arrives
constexpr float STEP = 3, FROM_CORNER = 60;
}  // namespace

GetItemEffect::GetItemEffect(int templateId) {
  auto [width, height] = app().windowSize();
  position(width / 2, height / 2);
  if (templateId == 1 || templateId == 2) {
    frame("scene/exp_icon.png");
  } else if (auto shine = globalManager.effectCreator->create(SHINE)) {
    add(*shine);
    shine->play();
  }
  ticks().addTick(&GetItemEffect::tick, this);
  bus().addEventListener(GlobalEventType::scene_reConnect, &GetItemEffect::dispose, this);
}

void GetItemEffect::tick() {
  if (++time_ == ARRIVES) return dispose();
  auto [width, height] = app().windowSize();
  Point middle{width / 2, height / 2}, top = middle + Point{0, STEP * RISES}, corner{FROM_CORNER, height - FROM_CORNER};
  if (time_ < RISES) position(middle + Point{0, STEP * static_cast<float>(time_)});
  if (time_ >= LEAVES) position(top + (corner - top) * (static_cast<float>(time_ - LEAVES) / (ARRIVES - LEAVES)));
}
