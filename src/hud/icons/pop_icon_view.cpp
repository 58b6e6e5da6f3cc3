/*
 * Draws an icon with a caption on a plate, and on demand a red dot and a glow. The setters for dot
 * and glow can be called at every update, because they return early if nothing changes. The whole
 * icon can be mirrored, and the caption and the dot make up for that.
 */
#include "hud/icons/pop_icon_view.h"

#include <algorithm>

#include "core/global_manager.h"
#include "data/static/world/effect_template.h"
#include "engine/scene/label.h"
#include "ui/kit/effects/effect_creator.h"
#include "ui/kit/palette.h"

namespace {
constexpr Point DOT_POSITION{25, 25}, CAPTION_POSITION{0, -37};
constexpr float CAPTION_MARGIN = 6;
// Minimum size of a caption's background. It leaves no gaps between neighbouring icons, where names on the map would show through.
constexpr Size MIN_PLATE_SIZE{74, 24};
}  // namespace

PopIconView::PopIconView(std::string_view picture, std::string_view caption)
    : caption_(caption), plate_(make<ImageView>()), label_(make<RimLabel>()) {
  frame(picture);
  touchable(true);
  plate_->frame("board/caption.png");
  plate_->slice({9, 9, 2, 2});
  plate_->position(CAPTION_POSITION);
  add(*plate_, 1);
  label_->name("caption");
  label_->fontSize(16);
  label_->position(CAPTION_POSITION);
  add(*label_, 1);
  // Puts in the caption and gives the plate its first size.
  setLabel("");
}

void PopIconView::setOpen(bool open) {
  if (isOpen_ == open) return;
  isOpen_ = open;
  scale(open ? 1.0f : -1.0f, 1);
  label_->scale(open ? 1.0f : -1.0f, 1);  // mirrored twice, so that the text stays readable
  updateDotPosition();
}

// Joins the icon with its caption, so that a tap on the text counts too. For an icon of 60 by 60
// and the smallest plate, the added rectangle starts at (-7, -19) and measures 74 by 24.
Rect PopIconView::touchArea() const {
  Rect icon = ImageView::touchArea();
  Size name = plate_->size();
  return icon.unionWith({icon.w / 2 + CAPTION_POSITION.x - name.w / 2, icon.h / 2 + CAPTION_POSITION.y - name.h / 2, name.w, name.h});
}

void PopIconView::updateDotPosition() {
  // In a mirrored icon, x = -25 appears at +25, so the dot stays on the same side.
  if (dot_) dot_->position(isOpen_ ? DOT_POSITION.x : -DOT_POSITION.x, DOT_POSITION.y);
}

void PopIconView::setShowPop(bool show) {
  if (show == static_cast<bool>(dot_)) return;
  if (!show) {
    auto dot = std::exchange(dot_, nullptr);
    return dot->dispose();
  }
  dot_ = make<Sprite>();
  dot_->name("dot");
  dot_->frame("icon/ui_numTipIcon.png");
  add(*dot_, 1);
  updateDotPosition();
}

void PopIconView::setLabel(std::string_view text) {
  label_->text(text.empty() ? caption_ : text);
  label_->tint(text.empty() ? palette::ivory : palette::brightLeaf);
  // A text 70 wide gives a plate of 82; one 50 wide would give 62 and is raised to 74.
  plate_->size(std::max(label_->size().w + 2 * CAPTION_MARGIN, MIN_PLATE_SIZE.w), MIN_PLATE_SIZE.h);
}

void PopIconView::setEffect(bool glow) {
  if (glow == static_cast<bool>(glow_)) return;
  if (!glow) return glow_->dispose();
  auto effect = globalManager.effectCreator->create(EffectTemplateList::activity);
  // glow_ stays empty here, so the next call tries again.
  if (!effect) return;
  effect->name("glow");
  glow_ = effect;
  add(*effect);
  effect->play();
}
