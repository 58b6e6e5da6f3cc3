#include "world/fight/scene_blood_view.h"

#include <string>

#include "core/global_manager.h"
#include "core/texts.h"
#include "core/ticks.h"
#include "engine/app/app.h"
#include "engine/base/text.h"
#include "ui/kit/windows/container_manager.h"

namespace {
constexpr int PAUSE = 6;  // frames between the numbers of two hits of the same attack
constexpr int FRAMES = 40;
constexpr int HEIGHT = 80;  // pixels above the feet
constexpr int FONT_SIZE = 24;
constexpr int HEAVY = 2;  // size factor for critical hits
const Colour* const COLOURS[] = {&ColorType::PLAYERATTACK_COLOR, &ColorType::PETATTACK_COLOR, &ColorType::CHILDATTACK_COLOR,
                                 &ColorType::BEHIT_COLOR};

std::string textOf(const BehaviorInfo::Hit& hit) {
  std::string change = (hit.dHp > 0 ? "+" : "") + std::to_string(hit.dHp);
  switch (hit.result) {
    case BehaviorType::miss: return texts("common.btnlabel41");
    case BehaviorType::block: return texts("common.btnlabel82");
    case BehaviorType::powerHit: return texts("common.btnlabel42") + change;
  }
  return hit.dHp != 0 ? change : "";
}
}  // namespace

void SceneBloodView::show(SceneObjInfo& role, const std::vector<BehaviorInfo::Hit>& hits, Source source) {
  int wait = 0;
  for (auto& hit : hits) {
    if (!textOf(hit).empty()) layers().effectContainer->add(*make<SceneBloodView>(role, hit, source, wait));
    wait += PAUSE;
  }
}

SceneBloodView::SceneBloodView(SceneObjInfo& role, const BehaviorInfo::Hit& hit, Source source, int wait)
    : role_(role),
      wait_(wait),
      power_(hit.result == BehaviorType::powerHit ? HEAVY : 1),
      drift_{static_cast<float>(chance::fraction() * 8 - 4), static_cast<float>(chance::fraction() * 3)} {
  fontSize(FONT_SIZE * power_);
  text(textOf(hit));
  tint(*COLOURS[source]);
  visible(false);
  ticks().addTick(&SceneBloodView::tick, this);
}

void SceneBloodView::tick() {
  if (--wait_ >= 0) return;
  if (frame_ == 0) appear();
  ++frame_;
  // The font is already larger by the factor `power`, so the growth of the text is divided by this factor.
  auto n = static_cast<float>(frame_), power = static_cast<float>(power_);
  if (frame_ < 10) {
    position(position() + Point{drift_.x, drift_.y + 4});
    scale(0.4f + n * 0.06f / power);
  } else if (frame_ < 20) {
    scale(1 + (n - 10) * 0.03f / power);
  } else if (frame_ < 35) {
    position(position() + Point{drift_.x, 1});
    scale(1.3f - (n - 20) * 0.035f / power);
  } else if (frame_ >= FRAMES) {
    dispose();
  }
}

void SceneBloodView::appear() {
  if (!role_) return dispose();
  Point feet = role_->getPosition();
  position(feet.x, app().windowSize().h - feet.y + HEIGHT);
  visible(true);
}
