#include "world/fight/scene_skill_view.h"

#include <algorithm>

#include "core/global_manager.h"
#include "core/ticks.h"
#include "data/static/hero/skill_template.h"
#include "engine/app/app.h"
#include "engine/base/text.h"
#include "ui/kit/palette.h"
#include "ui/kit/windows/container_manager.h"

namespace {
constexpr int NAME_FRAMES = 64, COMING_DOWN = 16, FADE_IN = 10, ABOVE_ALL = 100;
constexpr int SIZE = 30, LARGEST = 2;  // its letters are drawn as large as they begin, and stay sharp
}  // namespace

void SceneSkillView::show(const SkillTemplateInfo& skill, Point place, Colour colour) {
  auto view = make<SceneSkillView>();
  view->text(skill.name);
  view->tint(palette::readable(colour, palette::ivory));
  view->position(place.x + 60 + static_cast<float>(chance::whole(1, 80)),
                 app().windowSize().h - place.y + 20 + static_cast<float>(chance::whole(1, 100)));
  globalManager.containerManager->effectContainer->add(*view, ABOVE_ALL);
}

SceneSkillView::SceneSkillView() {
  fontSize(SIZE * LARGEST);
  opacity(0);
  ticks().addTick(&SceneSkillView::tick, this);
}

void SceneSkillView::tick() {
  if (frame_ == NAME_FRAMES) return dispose();
  float above = std::max(0.0f, 1 - static_cast<float>(frame_) / COMING_DOWN);
  scale((1 + (LARGEST - 1) * above * above) / LARGEST);
  opacity(std::min(255, 255 * frame_ / FADE_IN));
  ++frame_;
}
