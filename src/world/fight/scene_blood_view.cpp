/*
 * Shows hits as texts that float up from the fighter and remove themselves. `show()` creates one
 * view for each hit that has a text, and each view then runs on its own `tick()`: it waits out its
 * delay, appears, grows, shrinks and is disposed in frame 40.
 */
#include "world/fight/scene_blood_view.h"

#include <string>

#include "core/texts.h"
#include "core/ticks.h"
#include "data/static/hero/property_type.h"
#include "engine/app/app.h"
#include "engine/base/chance.h"
#include "ui/kit/windows/container_manager.h"

namespace {
constexpr int FRAMES_BETWEEN_HITS = 6;
constexpr int DAMAGE_LIFETIME_FRAMES = 40;
constexpr int START_HEIGHT = 80;  // pixels above the feet
constexpr int DAMAGE_FONT_SIZE = 24;
constexpr int CRITICAL_SIZE_FACTOR = 2;
// Indexed by `Source`, so the order must match that enum.
const Colour* const COLOURS[] = {&ColorType::PLAYERATTACK_COLOR, &ColorType::PETATTACK_COLOR, &ColorType::CHILDATTACK_COLOR,
                                 &ColorType::BEHIT_COLOR};

std::string textOf(const BehaviorInfo::Hit& hit) {
  // A loss already has its minus sign from `to_string`: 50 becomes "+50", and -120 becomes "-120".
  std::string change = (hit.hpChange > 0 ? "+" : "") + std::to_string(hit.hpChange);
  switch (hit.result) {
    case BehaviorType::miss: return PropertyType::getNameByType(PropertyType::DUCK);
    case BehaviorType::block: return texts("common.btnlabel82");
    case BehaviorType::powerHit: return PropertyType::getNameByType(PropertyType::POWER_HIT) + change;
  }
  return hit.hpChange != 0 ? change : "";
}
}  // namespace

void SceneBloodView::show(SceneObjInfo& role, const std::vector<BehaviorInfo::Hit>& hits, Source source) {
  int delayFrames = 0;
  for (auto& hit : hits) {
    if (!textOf(hit).empty()) layers().effectContainer->add(*make<SceneBloodView>(role, hit, source, delayFrames));
    // A hit without text still takes its turn: if the second of three is empty, the others start
    // after 0 and 12 frames.
    delayFrames += FRAMES_BETWEEN_HITS;
  }
}

SceneBloodView::SceneBloodView(SceneObjInfo& role, const BehaviorInfo::Hit& hit, Source source, int delayFrames)
    : role_(role),
      delayFrames_(delayFrames),
      sizeFactor_(hit.result == BehaviorType::powerHit ? CRITICAL_SIZE_FACTOR : 1),
      driftPerFrame_{static_cast<float>(chance::fraction() * 8 - 4), static_cast<float>(chance::fraction() * 3)} {
  fontSize(DAMAGE_FONT_SIZE * sizeFactor_);
  text(textOf(hit));
  tint(*COLOURS[source]);
  visible(false);
  ticks().addTick(&SceneBloodView::tick, this);
}

void SceneBloodView::tick() {
  if (delayFrames_ > 0) {
    --delayFrames_;
    return;
  }
  if (frame_ == 0) appearAboveRole();
  ++frame_;
  // The font is already larger by `sizeFactor`, so the growth of the text is divided by this factor.
  auto n = static_cast<float>(frame_), sizeFactor = static_cast<float>(sizeFactor_);
  // A text of normal size grows from 0.46 in frame 1 to 1.3 in frame 20, shrinks to 0.81 in frame
  // 34 and then stands still until it is removed.
  if (frame_ < 10) {
    position(position() + Point{driftPerFrame_.x, driftPerFrame_.y + 4});
    scale(0.4f + n * 0.06f / sizeFactor);
  } else if (frame_ < 20) {
    scale(1 + (n - 10) * 0.03f / sizeFactor);
  } else if (frame_ < 35) {
    position(position() + Point{driftPerFrame_.x, 1});
    scale(1.3f - (n - 20) * 0.035f / sizeFactor);
  } else if (frame_ >= DAMAGE_LIFETIME_FRAMES) {
    dispose();
  }
}

void SceneBloodView::appearAboveRole() {
  if (!role_) return dispose();
  Point feet = role_->getPosition();
  // Scene y runs downward, but y here runs upward: with a window height of 720, feet at 500 give
  // 720 - 500 + 80 = 300.
  position(feet.x, app().windowSize().h - feet.y + START_HEIGHT);
  visible(true);
}
