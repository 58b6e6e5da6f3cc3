#include "engine/scene/edit_box.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/app/app.h"
#include "engine/app/text_input.h"
#include "engine/base/text.h"
#include "engine/scene/sprite.h"

namespace {
constexpr const char* BOARD_FRAME = "board/ui_board3.png";
constexpr float TEXT_MARGIN = 8;        // points between the field's edge and the letters
constexpr float MIN_TOUCH_HEIGHT = 44;  // height of the fields that layouts draw behind the letters
constexpr char32_t FIRST_CHINESE = 0x4E00, LAST_CHINESE = 0x9FFF;
}  // namespace

EditBox::EditBox(Options options)
    : options_(std::move(options)), textArea_(make<Layout>()), label_(make<Label>()), selection_(make<Layout>()), caret_(make<Layout>()) {
  size(options_.w, options_.h);
  touchable(true);
  minTouchSize(0, MIN_TOUCH_HEIGHT);
  // The opacity of the box also applies to its text.
  for (Node* node : {static_cast<Node*>(this), static_cast<Node*>(textArea_.get())}) node->cascadeOpacity(true);
  if (options_.board) {
    auto field = make<ImageView>();
    field->frame(BOARD_FRAME);
    Size natural = field->size();
    field->slice({natural.w / 2 - 1, natural.h / 2 - 1, 2, 2});
    field->size(options_.w, options_.h);
    field->anchor(0, 0);
    add(*field, -1);
  }
  label_->fontSize(options_.fontSize);
  caret_->fill(options_.colour);
  caret_->size(2, label_->lineHeight());
  selection_->fill(options_.hintColour);
  selection_->opacity(90);
  selection_->anchor(0, 1);
  textArea_->clip(true);
  textArea_->add(*selection_);
  textArea_->add(*label_);
  textArea_->add(*caret_);
  add(*textArea_);
}

void EditBox::dispose() {
  onEnded_ = nullptr;
  blur();
  Layout::dispose();
  onBegan_ = onReturn_ = nullptr;
}

void EditBox::text(std::string_view value) {
  if (value == text_) return;
  text_ = value;
  caretPosition_ = text_.size();
  select(false);
}

// --- text layout and drawing

bool EditBox::isMultiLine() const { return size().h > 2 * label_->lineHeight(); }

// Shows the letters of a password as dots, but not Chinese characters: these come from an input method that was on by mistake.
std::string EditBox::visibleText(std::string_view part) const {
  if (!options_.password) return std::string(part);
  std::string dots;
  for (size_t at = 0; at < part.size();) {
    char32_t letter = utf8::readCharacter(part, at);
    if (letter >= FIRST_CHINESE && letter <= LAST_CHINESE) utf8::append(dots, letter);
    else dots += "●";
  }
  return dots;
}

void EditBox::hint(std::string value) {
  options_.hint = std::move(value);
  onLayout();
}

Point EditBox::caretPointAfter(std::string_view visible) const {
  TextStyle style{options_.fontSize, false};
  std::vector<std::string_view> lines;
  breakLines(visible, style, isMultiLine() ? size().w - 2 * TEXT_MARGIN - caret_->size().w : 0, lines);
  return {lines.empty() ? 0 : textWidth(lines.back(), style), label_->lineHeight() * static_cast<float>(std::max<size_t>(1, lines.size()))};
}

size_t EditBox::positionAt(Point inTextArea) const {
  constexpr float LINE_WEIGHT = 100;  // of the vertical distance, so that the caret lands in the touched line
  Point to{inTextArea.x - label_->x(), label_->y() - inTextArea.y + label_->lineHeight() / 2};
  size_t nearest = 0;
  float minDistance = std::numeric_limits<float>::max();
  for (size_t at = 0;; at = nextPosition(at)) {
    Point caret = caretPointAfter(visibleText(text_.substr(0, at)));
    float distance = std::abs(caret.x - to.x) + LINE_WEIGHT * std::abs(caret.y - to.y);
    if (distance < minDistance) {
      minDistance = distance;
      nearest = at;
    }
    if (at == text_.size()) return nearest;
  }
}

void EditBox::onLayout() {
  bool isHintShown = text_.empty() && composedText_.empty();
  // Text that is being composed is visible even in a password, because the input method may change it. On phones it stays hidden, because
  // their keyboards compose everything that is typed.
  std::string composed = cutToLimit(composedText_);
  std::string before = visibleText(text_.substr(0, caretPosition_)) + (isPhone() ? visibleText(composed) : composed);
  label_->text(isHintShown ? options_.hint : before + visibleText(text_.substr(caretPosition_)));
  label_->tint(isHintShown ? options_.hintColour : options_.colour);

  float width = size().w - 2 * TEXT_MARGIN - caret_->size().w, line = label_->lineHeight();
  Point caret = caretPointAfter(before);

  textArea_->position(TEXT_MARGIN, 0);
  textArea_->size(size().w - 2 * TEXT_MARGIN, size().h);
  // Position of the text's upper left corner. The text moves only if the caret would otherwise be outside, or if there is room left at the
  // end of the text.
  label_->box(isMultiLine() ? width : 0, 0);
  label_->anchor(0, 1);
  float left = std::max(-caret.x, std::min(label_->x(), width - caret.x));
  left = std::min(0.f, std::max(left, width - label_->size().w));
  float top = isMultiLine() ? size().h - TEXT_MARGIN + std::max(0.f, caret.y - size().h + 2 * TEXT_MARGIN) : (size().h + line) / 2;
  label_->position(left, top);
  selection_->visible(isAllSelected_);
  selection_->position(left, top);
  selection_->size(label_->size().w, label_->size().h);
  caret_->position(left + caret.x, top - caret.y);
}

void EditBox::draw(Canvas& canvas, const Affine& transform, Colour tint, int opacity) {
  Layout::draw(canvas, transform, tint, opacity);
  caret_->visible(isFocused() && timeMs() / 500 % 2 == 0);
}

// --- keyboard

bool EditBox::isFocused() const { return textInput().box() == this; }
void EditBox::focus() {
  if (onScene()) textInput().focus(*this);
}
void EditBox::blur() {
  if (isFocused()) textInput().blur();
}
void EditBox::onSceneChange(bool onScene) {
  if (!onScene) blur();
}

void EditBox::onTouchEvent(const Touch& touch) {
  Layout::onTouchEvent(touch);
  if (touch.phase != Phase::Ended) return;
  caretPosition_ = positionAt(textArea_->toLocal(touch.now));
  select(false);
  focus();
}

void EditBox::select(bool isSelected) {
  isAllSelected_ = isSelected && !text_.empty();
  if (isAllSelected_) caretPosition_ = text_.size();
  invalidateLayout();
}

void EditBox::eraseSelected() {
  if (!isAllSelected_) return;
  isAllSelected_ = false;
  text_.clear();
  caretPosition_ = 0;
}

void EditBox::showComposed(std::string_view letters) {
  if (!letters.empty()) eraseSelected();
  composedText_ = letters;
  std::erase(composedText_, ' ');  // the input method shows blanks between syllables, but does not type them
  invalidateLayout();
}

std::string EditBox::cutToLimit(std::string_view added) const {
  return utf8::substring(added, 0, options_.maxChars > 0 ? std::max(0, options_.maxChars - utf8::length(text_)) : -1);
}

void EditBox::insert(std::string_view letters) {
  composedText_.clear();
  invalidateLayout();
  std::string added(letters);
  std::replace_if(added.begin(), added.end(), [](unsigned char c) { return c < ' '; }, ' ');  // replaces pasted line ends
  if (!added.empty()) eraseSelected();
  added = cutToLimit(added);
  if (added.empty()) return;
  text_.insert(caretPosition_, added);
  caretPosition_ += added.size();
}

size_t EditBox::previousPosition(size_t at) const {
  auto isInsideCharacter = [this](size_t byte) { return (text_[byte] & 0xC0) == 0x80; };
  if (at > 0) --at;
  while (at > 0 && isInsideCharacter(at)) --at;
  return at;
}

size_t EditBox::nextPosition(size_t at) const {
  if (at < text_.size()) utf8::readCharacter(text_, at);
  return at;
}

void EditBox::erase(size_t from, size_t to) {
  if (from == to) return;
  text_.erase(from, to - from);
  moveCaret(from);
}

void EditBox::moveCaret(size_t at) {
  caretPosition_ = at;
  select(false);
}

void EditBox::onKey(std::string_view name) {
  if (!composedText_.empty()) return;  // the input method handles the key
  if (name == "left") moveCaret(isAllSelected_ ? 0 : previousPosition(caretPosition_));
  else if (name == "right") moveCaret(nextPosition(caretPosition_));
  else if (name == "home") moveCaret(0);
  else if (name == "end") moveCaret(text_.size());
  else if (name == "backspace") erase(isAllSelected_ ? 0 : previousPosition(caretPosition_), caretPosition_);
  else if (name == "delete") erase(isAllSelected_ ? 0 : caretPosition_, nextPosition(caretPosition_));
  else if (name == "select all") select();
  else if (name == "return") onReturn_();
}
