/*
 * Builds larger effects out of BaseEffect pieces. play() registers everyTick(), which hands the
 * frame count to tick() of the subclass: a bullet carries one piece to its target, while a series
 * starts pieces at intervals and waits for their ends. Points come in with y growing downward, as
 * in the effect table, and change their sign when they become node positions.
 */
#include "ui/kit/effects/sp_effects.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "core/global_data.h"
#include "core/global_manager.h"
#include "core/ticks.h"
#include "engine/app/app.h"
#include "engine/base/chance.h"
#include "ui/kit/effects/base_effect.h"
#include "ui/kit/effects/effect_creator.h"

namespace {

// For effects whose table row has no value.
constexpr int DEFAULT_POINTS_PER_FRAME = 20, DEFAULT_INTERVAL_FRAMES = 3;

int valueOr(int value, int defaultValue) { return value > 0 ? value : defaultValue; }
float length(Point way) { return std::hypot(way.x, way.y); }

// Clockwise rotation, in degrees, that turns a picture pointing to the right towards `to`. The y coordinates of both points grow upward.
float rotationTowards(Point from, Point to) { return std::atan2(to.x - from.x, to.y - from.y) * 180 / std::numbers::pi_v<float> - 90; }

}  // namespace

void BaseSpEffect::play() { ticks().addTick(&BaseSpEffect::everyTick, this); }
void BaseSpEffect::stop() { ticks().removeTick(&BaseSpEffect::everyTick, this); }

// In the effect table, a yoffset of -GlobalData::UI_HEIGHT / 2 means no offset: the effect is exactly at its point of the map.
BaseEffect& BaseSpEffect::createEffect(Point at) {
  auto piece = make<BaseEffect>(info(), AtEnd::Detach);
  add(*piece);
  piece->move(at.x, at.y - (app().windowSize().h - GlobalData::UI_HEIGHT / 2));
  piece->play();
  return *piece;
}

// Members are initialized in the order of their declaration, so target_ has to stay before angle_,
// and speed_ before stopDistance_.
BulletSpEffect::BulletSpEffect(const EffectTemplateInfo& info, AtEnd atEnd, Point from, Point to)
    : BaseSpEffect(info, atEnd),
      target_{to.x, -to.y},
      angle_(rotationTowards({from.x, -from.y}, target_)),
      speed_(static_cast<float>(valueOr(info.param1, DEFAULT_POINTS_PER_FRAME))),
      stopDistance_(std::max(speed_, static_cast<float>(info.param2))) {
  move(from.x, from.y);
  createEffect({0, 0}).rotation(angle_);
  motion_.start(target_, speed_);
}

void BulletSpEffect::tick(int frames) {
  motion_.tick(frames);
  // stopDistance_ is at least one frame of flight. Since motion_ puts the bullet exactly on its
  // target at the end, the bullet arrives even if param2 is 0. With a speed of 20 and a param2 of
  // 50, it bursts as soon as it is less than 50 points away.
  if (length(target_ - position()) < stopDistance_) moveEnd();
}

void BulletSpEffect::moveEnd() {
  // setEffect() expects y to grow downward, unlike position().
  Point at{position().x, -position().y};
  if (info().completeEffect > 0) {
    // Needs parent(), so it has to come before dispose().
    auto effect = globalManager.effectCreator->setEffect(info().completeEffect, at, at, parent());
    if (effect && effect->info().bound == 1) effect->rotation(angle_);
  }
  dispose();
}

SeriesSpEffect::SeriesSpEffect(const EffectTemplateInfo& info, AtEnd atEnd, int intervalFrames)
    : BaseSpEffect(info, atEnd), intervalFrames_(intervalFrames) {}

void SeriesSpEffect::tick(int) {
  // Without pieces, onPieceEnded() would never be called to end the effect.
  if (info().count <= 0) return doEnd();
  ++frameCount_;
  bool isNextDue = frameCount_ >= intervalFrames_ && startedCount_ < info().count;
  if (!isNextDue) return;
  frameCount_ = 0;
  ++startedCount_;
  // The series is the owner of the callback, so a piece that outlives it does not call it.
  createEffect(positionOf(startedCount_)).setCallback(*this, [this] { onPieceEnded(); });
}

void SeriesSpEffect::onPieceEnded() {
  // Counts ends rather than starts, so that the last piece can play to its end.
  if (++endedCount_ == info().count) doEnd();
}

LineSpEffect::LineSpEffect(const EffectTemplateInfo& info, AtEnd atEnd, Point from, Point to)
    : SeriesSpEffect(info, atEnd, valueOr(info.param1, DEFAULT_INTERVAL_FRAMES)),
      step_((to - from) * (1 / static_cast<float>(std::max(info.count, 1)))) {
  move(from.x, from.y);
}

RangeSpEffect::RangeSpEffect(const EffectTemplateInfo& info, AtEnd atEnd, Point at)
    : SeriesSpEffect(info, atEnd, valueOr(info.param1, DEFAULT_INTERVAL_FRAMES) + 1) {
  move(at.x, at.y);
}

Point RangeSpEffect::positionOf(int) {
  // A side of 100 gives values from -49 to 50, around the point of the effect.
  auto within = [](int side) { return static_cast<float>(chance::integer(1, std::max(side, 1)) - side / 2); };
  float x = within(info().param2);
  return {x, within(info().param3)};
}
