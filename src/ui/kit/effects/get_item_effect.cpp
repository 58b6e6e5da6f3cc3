/*
 * Carries the picture of a gained item through three phases, all decided by frame_: it rises until
 * frame 30, rests until frame 60 and then flies to the corner, where it is disposed of at frame
 * 150.
 */
#include "ui/kit/effects/get_item_effect.h"

#include "core/events/scene.h"
#include "core/global_manager.h"
#include "core/ticks.h"
#include "engine/app/app.h"
#include "ui/kit/effects/effect_creator.h"

namespace {
constexpr int SHINE_EFFECT_ID = 98;
constexpr int RISE_END_FRAME = 30, FLIGHT_START_FRAME = 60, FLIGHT_END_FRAME = 150;
constexpr float RISE_PER_FRAME = 3, CORNER_DISTANCE = 60;
}  // namespace

GetItemEffect::GetItemEffect(int templateId) {
  auto [width, height] = app().windowSize();
  position(width / 2, height / 2);
  if (templateId == 1 || templateId == 2) {
    frame("scene/exp_icon.png");
  } else if (auto shine = globalManager.effectCreator->create(SHINE_EFFECT_ID)) {
    add(*shine);
    shine->play();
  }
  ticks().addTick(&GetItemEffect::tick, this);
  // The same event empties the queue of EffectCreator, so neither waiting nor flying items outlast
  // a reconnection.
  bus().addEventListener(GlobalEventType::scene_reConnect, &GetItemEffect::dispose, this);
}

void GetItemEffect::tick() {
  if (++frame_ == FLIGHT_END_FRAME) return dispose();
  // Read on every tick, so that the path still fits if the window changes its size.
  auto [width, height] = app().windowSize();
  Point middle{width / 2, height / 2};
  Point top = middle + Point{0, RISE_PER_FRAME * RISE_END_FRAME};
  Point corner{CORNER_DISTANCE, height - CORNER_DISTANCE};
  if (frame_ < RISE_END_FRAME) position(middle + Point{0, RISE_PER_FRAME * static_cast<float>(frame_)});
  if (frame_ < FLIGHT_START_FRAME) return;
  // Frame 105 is 45 of 90 frames into the flight, so the picture is halfway to the corner.
  float flownPart = static_cast<float>(frame_ - FLIGHT_START_FRAME) / (FLIGHT_END_FRAME - FLIGHT_START_FRAME);
  position(top + (corner - top) * flownPart);
}
