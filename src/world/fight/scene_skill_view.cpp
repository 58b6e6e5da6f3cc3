/*
 * Shows the name of a cast skill for a short time and then removes itself. The static function
 * creates a node, places it and hands it to the effect layer. From then on, a tick per frame
 * derives scale and opacity from one frame counter. Drawing depends on that scale: the backdrop
 * cancels it, while the name or its picture follows it.
 */
#include "world/fight/scene_skill_view.h"

#include <algorithm>

#include "core/ticks.h"
#include "data/static/hero/skill_template.h"
#include "engine/app/app.h"
#include "engine/base/chance.h"
#include "ui/kit/palette.h"
#include "ui/kit/windows/container_manager.h"

namespace {
constexpr int SKILL_LIFETIME_FRAMES = 64, FADE_IN_FRAMES = 20, TOP_DEPTH = 100;
constexpr int SCALE_PER_FRAME[] = {6, 6, 6, 6, 6, 6, 5, 5, 5, 5, 4, 4, 4, 3, 3, 2};  // 1 afterwards
constexpr int SKILL_FONT_SIZE = 26, TEXT_OVERSAMPLING = 2;  // text is drawn at twice its size and scaled down, to stay sharp
}  // namespace

void SceneSkillView::show(const SkillTemplateInfo& skill, Point position, Colour colour) {
  auto view = make<SceneSkillView>(skill);
  view->tint(palette::readable(colour, palette::ivory));
  view->position(position.x + 60 + static_cast<float>(chance::integer(1, 80)),
                 app().windowSize().h - position.y + 20 + static_cast<float>(chance::integer(1, 100)));
  layers().effectContainer->add(*view, TOP_DEPTH);
}

SceneSkillView::SceneSkillView(const SkillTemplateInfo& skill)
    : bg_(frames().findOrLoad("ui_skillBg.png")), nameImage_(frames().find("skill/" + std::to_string(skill.templateId) + ".png")) {
  fontSize(SKILL_FONT_SIZE * TEXT_OVERSAMPLING);
  text(skill.name);
  // Hidden until the first tick has set scale and opacity; otherwise the text could appear at its
  // oversampled size and full opacity.
  visible(false);
  ticks().addTick(&SceneSkillView::tick, this);
}

void SceneSkillView::tick() {
  if (frame_ == SKILL_LIFETIME_FRAMES) return dispose();
  visible(true);
  // The first frame gives 6 / 2 = 3. From frame 16 on the scale is 1 / 2, which shows the 52-pixel
  // text at 26.
  scale(static_cast<float>(frame_ < std::ssize(SCALE_PER_FRAME) ? SCALE_PER_FRAME[frame_] : 1) / TEXT_OVERSAMPLING);
  opacity(std::min(255, 255 * frame_ / FADE_IN_FRAMES));
  ++frame_;
}

void SceneSkillView::draw(Canvas& canvas, const Affine& transform, Colour tint, int opacity) {
  if (bg_) drawCentred(canvas, *bg_, transform, 1 / scale().x, {Colour{}, 255, false});  // the backdrop neither shrinks nor fades
  // At the final scale of 1 / 2, the factor 2 brings the picture to its natural size.
  if (nameImage_) drawCentred(canvas, *nameImage_, transform, TEXT_OVERSAMPLING, {tint, opacity, false});
  else RimLabel::draw(canvas, transform, tint, opacity);
}

void SceneSkillView::drawCentred(Canvas& canvas, const Frame& picture, const Affine& transform, float factor, const Paint& paint) const {
  Size drawn{picture.size.w * factor, picture.size.h * factor};
  canvas.drawPicture(picture, transform * Affine{1, 0, 0, 1, (size().w - drawn.w) / 2, (size().h - drawn.h) / 2}, drawn, paint);
}
