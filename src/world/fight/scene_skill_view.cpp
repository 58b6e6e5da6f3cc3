#include "world/fight/scene_skill_view.h"

#include <algorithm>
#include <array>

#include "core/global_manager.h"
#include "core/ticks.h"
#include "data/static/skill_template.h"
#include "engine/app.h"
#include "engine/text.h"
#include "ui/kit/container_manager.h"

namespace {
constexpr int FRAMES = 64, FADE_IN = 20, ABOVE_ALL = 100;
constexpr int SIZE = 30, FINER = 2;                         // its letters are drawn larger than they end, and stay sharp
constexpr std::array<int, 16> SCALES{6, 6, 6, 6, 6, 6, 5, 5, 5, 5, 4, 4, 4, 3, 3, 2};       // then 1
}

void SceneSkillView::show(const SkillTemplateInfo& skill, Point place, Colour colour) {
  auto view = make<SceneSkillView>();
  view->text(skill.name);
  view->tint(colour);
  view->position(place.x + 60 + static_cast<float>(chance::whole(1, 80)),
                 app().windowSize().h - place.y + 20 + static_cast<float>(chance::whole(1, 100)));
  globalManager.containerManager->effectContainer->add(*view, ABOVE_ALL);
}

SceneSkillView::SceneSkillView() {
  fontSize(SIZE * FINER);
  opacity(0);
  ticks().addTick(&SceneSkillView::tick, this);
}

void SceneSkillView::tick() {
  if (frame_ == FRAMES) return dispose();
  auto step = static_cast<size_t>(frame_);
  scale(static_cast<float>(step < SCALES.size() ? SCALES[step] : 1) / FINER);
  opacity(std::min(255, 255 * frame_ / FADE_IN));
  ++frame_;
}
