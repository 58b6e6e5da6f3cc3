/*
 * Shows pictures as sprites, stretchable images, buttons, bars and check boxes. Each change of
 * picture ends in Sprite::frame(Ref), which stores the frame and calls onPictureChange(), so that
 * the size follows the picture until an ImageView is given its own. Drawing hands the stored
 * frame, size and tint to the canvas.
 */
#include "engine/scene/sprite.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/draw/canvas.h"
#include "engine/scene/label.h"

Sprite::Sprite() { anchor(0.5f, 0.5f); }

void Sprite::frame(std::string_view name) {
  if (shown_ ? shown_->name == name : name.empty()) return;
  frame(name.empty() ? nullptr : frames().findOrLoad(name));
}

void Sprite::frame(Ref<const Frame> frame) {
  if (shown_ == frame) return;
  shown_ = std::move(frame);
  onPictureChange();
}

void Sprite::file(std::string_view path) {
  if (shown_ ? shown_->name == path : path.empty()) return;
  frame(path.empty() ? nullptr : textures().load(path));
}

std::string Sprite::picture() const { return shown_ ? shown_->name : std::string(); }

void Sprite::onPictureChange() {
  Size natural = shown_ ? shown_->size : Size{};
  // Calls Node's version, because Sprite::size(w, h) is overridden to do nothing.
  Node::size(natural.w, natural.h);
}

void Sprite::draw(Canvas& canvas, const Affine& transform, Colour tint, int opacity) {
  if (shown_) canvas.drawPicture(*shown_, transform, size(), {tint, opacity, grey_});
}

// --- images that can be stretched

void ImageView::size(float w, float h) {
  hasOwnSize_ = true;
  Node::size(w, h);
}

void ImageView::onPictureChange() {
  if (!hasOwnSize_) Sprite::onPictureChange();
}

void ImageView::slice(Rect middle) { slice_ = middle; }

void ImageView::draw(Canvas& canvas, const Affine& transform, Colour tint, int opacity) {
  if (slice_ == Rect{}) return Sprite::draw(canvas, transform, tint, opacity);
  if (shownFrame()) canvas.drawSliced(*shownFrame(), transform, size(), slice_, {tint, opacity, grey()});
}

// --- button

Button::Button() { touchable(true); }

void Button::text(std::string_view value) {
  auto* label = find<Label>("btnLabel");
  if (!label) {
    if (value.empty()) return;
    constexpr int MIN_FONT_SIZE = 16, MAX_FONT_SIZE = 200;
    auto made = make<RimLabel>();
    made->name("btnLabel");
    // Fixed when the label is made: a height of 100 gives 42, a height of 30 gives 13 and is
    // raised to 16. Later texts and sizes leave it alone.
    made->fontSize(std::clamp(static_cast<int>(std::lround(size().h * 0.42f)), MIN_FONT_SIZE, MAX_FONT_SIZE));
    add(*made);
    label = made.get();
  }
  label->text(value);
}

void Button::cover(std::string_view name) {
  // Saves the picture only if none is saved: for a button showing A, covering with B and then C
  // still keeps A. An empty name brings A back and clears the field for the next cover.
  if (!coveredFrame_) coveredFrame_ = shownFrame();
  if (!name.empty()) return frame(name);
  Ref<const Frame> covered = std::exchange(coveredFrame_, nullptr);
  frame(covered);
}

std::string Button::text() const {
  auto* label = find<Label>("btnLabel");
  return label ? label->text() : std::string();
}

void Button::draw(Canvas& canvas, const Affine& transform, Colour tint, int opacity) {
  ImageView::draw(canvas, transform, isPressed() ? tint * Colour::hex(0xCCCCCC) : tint, opacity);
}

// --- bar, box, timer

void LoadingBar::percent(float value) { percent_ = std::clamp(value, 0.f, 100.f); }

void LoadingBar::draw(Canvas& canvas, const Affine& transform, Colour tint, int opacity) {
  if (shownFrame() && percent_ > 0) canvas.drawBar(*shownFrame(), transform, size(), slice(), percent_ / 100, {tint, opacity, grey()});
}

CheckBox::CheckBox() { touchable(true); }

void CheckBox::dispose() {
  ImageView::dispose();
  onChange_ = nullptr;
}

void CheckBox::frames(std::string_view off, std::string_view on) {
  off_ = off;
  on_ = on;
  showState();
}

void CheckBox::selected(bool value) {
  if (selected_ == value) return;
  selected_ = value;
  showState();
}

void CheckBox::showState() {
  // Without any names the state changes but the picture stays.
  if (!off_.empty() || !on_.empty()) frame(selected_ ? on_ : off_);
}

void CheckBox::onTouchEvent(const Touch& touch) {
  ImageView::onTouchEvent(touch);
  // The handlers that ran above may have disposed of the box, and a cancelled touch must not
  // toggle it.
  if (touch.phase != Phase::Ended || isDisposed()) return;
  selected(!selected_);
  onChange_(selected_);
}

Rect CheckBox::touchArea() const {
  constexpr float THUMB = 50;
  Size box = size();
  // Half of what the width lacks to 50, added on all four sides: a 30 by 30 box gets 10, so its
  // area starts at -10, -10 and measures 50 by 50 before reach_ is added.
  float padding = std::max(0.f, THUMB - box.w) / 2;
  return {-padding, -padding, box.w + 2 * padding + reach_, box.h + 2 * padding};
}

// A null sprite is replaced by an empty one, because size(), picture() and draw() use sprite_
// without a check.
ProgressTimer::ProgressTimer(Ref<Sprite> sprite) : sprite_(sprite ? std::move(sprite) : make<Sprite>()) { anchor(0.5f, 0.5f); }

void ProgressTimer::percent(float value) { percent_ = std::clamp(value, 0.f, 100.f); }

void ProgressTimer::draw(Canvas& canvas, const Affine& transform, Colour tint, int opacity) {
  auto& frame = sprite_->shownFrame();
  if (frame && percent_ > 0) canvas.drawSector(*frame, transform, size(), percent_ / 100, {tint, opacity, sprite_->grey()});
}
