#include "hud/icons/pop_icon_view.h"

#include <algorithm>

#include "core/global_manager.h"
#include "engine/scene/label.h"
#include "ui/kit/effects/effect_creator.h"
#include "ui/kit/palette.h"

namespace {
constexpr int GLOW = 36;
constexpr Point DOT{25, 25}, LABEL{0, -37};
constexpr float BESIDE_WORDS = 6;
// Minimum size of a caption's background. It leaves no gaps between neighbouring icons, where names on the map would show through.
constexpr Size PLATE{74, 24};
}  // namespace

PopIconView::PopIconView(std::string_view picture, std::string_view caption)
    : caption_(caption), plate_(make<ImageView>()), label_(make<RimLabel>()) {
  frame(picture);
  touchable(true);
  plate_->frame("board/caption.png");
  plate_->slice({9, 9, 2, 2});
  plate_->position(LABEL);
  add(*plate_, 1);
  label_->name("caption");
  label_->fontSize(16);
  label_->position(LABEL);
  add(*label_, 1);
  setLabel("");
}

void PopIconView::setOpen(bool open) {
  if (isOpen_ == open) return;
  isOpen_ = open;
  scale(open ? 1.0f : -1.0f, 1);
  label_->scale(open ? 1.0f : -1.0f, 1);  // mirrored twice, so that the text stays readable
  placeDot();
}

Rect PopIconView::touchArea() const {
  Rect icon = ImageView::touchArea();
  Size name = plate_->size();
  return icon.join({icon.w / 2 + LABEL.x - name.w / 2, icon.h / 2 + LABEL.y - name.h / 2, name.w, name.h});
}

void PopIconView::placeDot() {
  if (dot_) dot_->position(isOpen_ ? DOT.x : -DOT.x, DOT.y);
}

void PopIconView::setShowPop(bool show) {
  if (show == static_cast<bool>(dot_)) return;
  if (!show) return std::exchange(dot_, nullptr)->dispose();
  dot_ = make<Sprite>();
  dot_->name("dot");
  dot_->frame("icon/ui_numTipIcon.png");
  add(*dot_, 1);
  placeDot();
}

void PopIconView::setLabel(std::string_view text) {
  label_->text(text.empty() ? caption_ : text);
  label_->tint(text.empty() ? palette::ivory : palette::brightLeaf);
  plate_->size(std::max(label_->size().w + 2 * BESIDE_WORDS, PLATE.w), PLATE.h);
}

void PopIconView::setEffect(bool glow) {
  if (glow == static_cast<bool>(effect_)) return;
  if (!glow) return effect_->dispose();
  auto effect = globalManager.effectCreator->create(GLOW);
  if (!effect) return;
  effect->name("glow");
  effect_ = effect;
  add(*effect);
  effect->play();
}
