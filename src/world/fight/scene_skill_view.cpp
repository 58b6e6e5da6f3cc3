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
constexpr int NAME_FRAMES = 64, FADE_IN = 20, ABOVE_ALL = 100;
constexpr int COMING_DOWN[] = {6, 6, 6, 6, 6, 6, 5, 5, 5, 5, 4, 4, 4, 3, 3, 2};  // scale in each frame, until it reaches 1
constexpr int SIZE = 26, FINE = 2;  // text is drawn at twice its size and scaled down, to stay sharp
}  // namespace

void SceneSkillView::show(const SkillTemplateInfo& skill, Point place, Colour colour) {
  auto view = make<SceneSkillView>(skill);
  view->tint(palette::readable(colour, palette::ivory));
  view->position(place.x + 60 + static_cast<float>(chance::whole(1, 80)),
                 app().windowSize().h - place.y + 20 + static_cast<float>(chance::whole(1, 100)));
  layers().effectContainer->add(*view, ABOVE_ALL);
}

SceneSkillView::SceneSkillView(const SkillTemplateInfo& skill)
    : bg_(frames().frame("ui_skillBg.png")), nameImage_(frames().find("skill/" + std::to_string(skill.templateId) + ".png")) {
  fontSize(SIZE * FINE);
  text(skill.name);
  visible(false);
  ticks().addTick(&SceneSkillView::tick, this);
}

void SceneSkillView::tick() {
  if (frame_ == NAME_FRAMES) return dispose();
  visible(true);
  scale(static_cast<float>(frame_ < std::ssize(COMING_DOWN) ? COMING_DOWN[frame_] : 1) / FINE);
  opacity(std::min(255, 255 * frame_ / FADE_IN));
  ++frame_;
}

void SceneSkillView::draw(Canvas& canvas, const Affine& place, Colour tint, int opacity) {
  if (bg_) drawCentred(canvas, *bg_, place, 1 / scale().x, {Colour{}, 255, false});  // the backdrop neither shrinks nor fades
  if (nameImage_) drawCentred(canvas, *nameImage_, place, FINE, {tint, opacity, false});
  else RimLabel::draw(canvas, place, tint, opacity);
}

void SceneSkillView::drawCentred(Canvas& canvas, const Frame& picture, const Affine& place, float factor, const Paint& paint) const {
  Size drawn{picture.size.w * factor, picture.size.h * factor};
  canvas.picture(picture, place * Affine{1, 0, 0, 1, (size().w - drawn.w) / 2, (size().h - drawn.h) / 2}, drawn, paint);
}
