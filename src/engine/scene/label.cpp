/*
 * Measures and draws text that is broken into lines. A setter that changes a value drops the
 * finished pictures and, except for the alignment, marks the measurements as stale and tells the
 * parent layout. Sizes are worked out on demand: size(), textSize() and lineCount() go through
 * measure(), which breaks the text again only after a change. Drawing uses those lines and keeps
 * one picture per block of lines. AtlasLabel takes the same text but places one picture cell per
 * byte.
 */
#include "engine/scene/label.h"

#include <algorithm>
#include <cmath>

#include "engine/base/divide.h"
#include "engine/draw/canvas.h"
#include "engine/draw/glyphs.h"
#include "engine/draw/texture.h"

namespace {
constexpr size_t LINES_PER_PICTURE = 24;
}

Label::Label() { anchor(0.5f, 0.5f); }

void Label::text(std::string_view value) {
  if (value == text_) return;
  text_ = value;
  onTextChange();
}

void Label::fontSize(int value) {
  if (value == fontSize_) return;
  fontSize_ = value;
  onTextChange();
}

void Label::lineHeight(float value) {
  if (value == lineHeight_) return;
  lineHeight_ = value;
  onTextChange();
}

// Without an explicit height, a line is 22/18 of the font size, rounded: 22 for size 18, 31 for
// size 25 (30.56).
float Label::lineHeight() const { return lineHeight_ > 0 ? lineHeight_ : std::round(fontSize_ * 22 / 18.f); }

void Label::box(float w, float h) {
  if (box_ == Size{w, h}) return;
  box_ = {w, h};
  onTextChange();
}

void Label::align(Align value) {
  if (value == align_) return;
  align_ = value;
  // Alignment changes neither line breaks nor sizes, so the measurements stay.
  drawn_.clear();
}

void Label::onTextChange() {
  needsMeasuring_ = true;
  invalidateParentLayout();
  drawn_.clear();
}

void Label::measure() const {
  if (!needsMeasuring_) return;
  needsMeasuring_ = false;
  // lines_ holds views, not copies, so a change of text_ has to mark it as stale.
  breakLines(text_, style(), box_.w, lines_);
  measured_ = {0, lineHeight() * lines_.size()};
  for (std::string_view line : lines_) measured_.w = std::max(measured_.w, textWidth(line, style()));
}

Size Label::textSize() const {
  measure();
  return measured_;
}

Size Label::size() const {
  measure();
  return {box_.w > 0 ? box_.w : measured_.w, box_.h > 0 ? box_.h : measured_.h};
}

int Label::lineCount() const {
  measure();
  return static_cast<int>(lines_.size());
}

// The area of the text itself, at the top of the box.
Rect Label::touchArea() const {
  Size box = size(), letters = textSize();
  return {spaceOnLeft(align_, box.w - letters.w), box.h - letters.h, letters.w, letters.h};
}

void Label::draw(Canvas& canvas, const Affine& transform, Colour tint, int opacity) {
  if (generation_ != textGeneration()) {
    generation_ = textGeneration();
    needsMeasuring_ = true;
    drawn_.clear();
  }
  // This call also measures; lines_ is up to date only after it.
  Rect block = touchArea();
  if (block.empty()) return;
  drawn_.resize(divideUp(lines_.size(), LINES_PER_PICTURE));
  for (size_t i = 0, first = 0; i < drawn_.size(); ++i, first += LINES_PER_PICTURE) {
    size_t count = std::min(LINES_PER_PICTURE, lines_.size() - first);
    float h = lineHeight() * static_cast<float>(count);
    // Blocks go downwards from the top. With 30 lines of height 22 the top is 660: the first 24
    // lines get y = 132 and h = 528, the other 6 get y = 0 and h = 132.
    float y = block.top() - lineHeight() * static_cast<float>(first) - h;
    if (!canvas.isVisible(transform.bounds({block.x, y, block.w, h}))) continue;
    if (!drawn_[i]) drawn_[i] = drawText(std::span(lines_).subspan(first, count), style(), lineHeight(), block.w, align_);
    canvas.drawPicture(*drawn_[i], transform * Affine{1, 0, 0, 1, block.x, y}, {block.w, h}, {tint, opacity, false});
  }
}

AtlasLabel::AtlasLabel(std::string_view file, int cellW, int cellH, char first) : cellW_(cellW), cellH_(cellH), first_(first) {
  anchor(0, 0.5f);
  if (!file.empty()) picture_ = textures().load(file);
}

Size AtlasLabel::size() const { return {static_cast<float>(cellW_) * text().size(), static_cast<float>(cellH_)}; }

Rect AtlasLabel::touchArea() const { return {0, 0, size().w, size().h}; }

const Frame* AtlasLabel::cell(char character) {
  if (!picture_ || cellW_ <= 0 || cellH_ <= 0) return nullptr;
  // Without a texture there are 0 columns, so the range check below returns before anything is
  // divided by them. With 4 columns, '7' has index 7: column 3, row 1.
  int columns = picture_->texture ? static_cast<int>(picture_->size.w) / cellW_ : 0;
  int rows = static_cast<int>(picture_->size.h) / cellH_;
  int index = character - first_;
  if (index < 0 || index >= columns * rows) return nullptr;
  if (cells_.empty()) cells_.resize(columns * rows);
  Ref<Frame>& frame = cells_[index];
  if (!frame) {
    frame = make<Frame>();
    frame->texture = picture_->texture;
    frame->size = {static_cast<float>(cellW_), static_cast<float>(cellH_)};
    frame->cut = {static_cast<float>(index % columns * cellW_), static_cast<float>(index / columns * cellH_), frame->size.w, frame->size.h};
  }
  return frame.get();
}

void AtlasLabel::draw(Canvas& canvas, const Affine& transform, Colour tint, int opacity) {
  Size size{static_cast<float>(cellW_), static_cast<float>(cellH_)};
  float x = 0;
  for (char character : text()) {
    if (const Frame* frame = cell(character))
      canvas.drawPicture(*frame, transform * Affine{1, 0, 0, 1, x, 0}, size, {tint, opacity, false});
    // A character without a cell still takes up its width, as size() counts it.
    x += size.w;
  }
}
