#include "engine/scene/edit_box.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/app/app.h"
#include "engine/app/text_input.h"
#include "engine/base/text.h"
#include "engine/scene/sprite.h"

namespace {
constexpr const char* FIELD = "board/ui_board3.png";
constexpr float RIM = 8;            // points between the field's edge and the letters
constexpr float FIELD_HEIGHT = 44;  // height of the fields that layouts draw behind the letters
constexpr char32_t FIRST_CHINESE = 0x4E00, LAST_CHINESE = 0x9FFF;
}  // namespace

EditBox::EditBox(Look look)
    : look_(std::move(look)), room_(make<Layout>()), letters_(make<Label>()), mark_(make<Layout>()), caret_(make<Layout>()) {
  size(look_.w, look_.h);
  touchable(true);
  touchRoom(0, FIELD_HEIGHT);
  // The opacity of the box also applies to its text.
  for (Node* part : {static_cast<Node*>(this), static_cast<Node*>(room_.get())}) part->cascadeOpacity(true);
  if (look_.board) {
    auto field = make<ImageView>();
    field->frame(FIELD);
    Size natural = field->size();
    field->slice({natural.w / 2 - 1, natural.h / 2 - 1, 2, 2});
    field->size(look_.w, look_.h);
    field->anchor(0, 0);
    add(*field, -1);
  }
  letters_->fontSize(look_.fontSize);
  caret_->fill(look_.colour);
  caret_->size(2, letters_->lineHeight());
  mark_->fill(look_.hintColour);
  mark_->opacity(90);
  mark_->anchor(0, 1);
  room_->clip(true);
  room_->add(*mark_);
  room_->add(*letters_);
  room_->add(*caret_);
  add(*room_);
}

void EditBox::dispose() {
  blur();
  Layout::dispose();
  onBegan_ = onReturn_ = nullptr;
}

void EditBox::text(std::string_view value) {
  if (value == text_) return;
  text_ = value;
  at_ = text_.size();
  select(false);
}

// --- text layout and drawing

bool EditBox::wraps() const { return size().h > 2 * letters_->lineHeight(); }

// Shows the letters of a password as dots, but not Chinese characters: these come from an input method that was on by mistake.
std::string EditBox::visibleText(std::string_view part) const {
  if (!look_.password) return std::string(part);
  std::string dots;
  for (size_t at = 0; at < part.size();) {
    char32_t letter = utf8::next(part, at);
    if (letter >= FIRST_CHINESE && letter <= LAST_CHINESE) utf8::append(dots, letter);
    else dots += "●";
  }
  return dots;
}

void EditBox::hint(std::string words) {
  look_.hint = std::move(words);
  laidOut();
}

Point EditBox::caretAfter(std::string_view visible) const {
  TextStyle style{look_.fontSize, false};
  std::vector<std::string_view> lines;
  breakLines(visible, style, wraps() ? size().w - 2 * RIM - caret_->size().w : 0, lines);
  return {lines.empty() ? 0 : textWidth(lines.back(), style),
          letters_->lineHeight() * static_cast<float>(std::max<size_t>(1, lines.size()))};
}

size_t EditBox::nearest(Point inRoom) const {
  constexpr float ANOTHER_LINE = 100;  // weight of the vertical distance, so that the caret lands in the touched line
  Point to{inRoom.x - letters_->x(), letters_->y() - inRoom.y + letters_->lineHeight() / 2};
  size_t best = 0;
  float least = std::numeric_limits<float>::max();
  for (size_t at = 0;; at = after(at)) {
    Point caret = caretAfter(visibleText(text_.substr(0, at)));
    float away = std::abs(caret.x - to.x) + ANOTHER_LINE * std::abs(caret.y - to.y);
    if (away < least) least = away, best = at;
    if (at == text_.size()) return best;
  }
}

void EditBox::laidOut() {
  bool hint = text_.empty() && composing_.empty();
  // Text that is being composed is visible even in a password, because the input method may change it. On phones it stays hidden, because
  // their keyboards compose everything that is typed.
  std::string composed = fitting(composing_);
  std::string before = visibleText(text_.substr(0, at_)) + (onPhone() ? visibleText(composed) : composed);
  letters_->text(hint ? look_.hint : before + visibleText(text_.substr(at_)));
  letters_->tint(hint ? look_.hintColour : look_.colour);

  float width = size().w - 2 * RIM - caret_->size().w, line = letters_->lineHeight();
  Point caret = caretAfter(before);

  room_->position(RIM, 0);
  room_->size(size().w - 2 * RIM, size().h);
  // Position of the text's upper left corner. The text moves only if the caret would otherwise be outside, or if there is room left at the
  // end of the text.
  letters_->box(wraps() ? width : 0, 0);
  letters_->anchor(0, 1);
  float left = std::max(-caret.x, std::min(letters_->x(), width - caret.x));
  left = std::min(0.f, std::max(left, width - letters_->size().w));
  float top = wraps() ? size().h - RIM + std::max(0.f, caret.y - size().h + 2 * RIM) : (size().h + line) / 2;
  letters_->position(left, top);
  mark_->visible(selected_);
  mark_->position(left, top);
  mark_->size(letters_->size().w, letters_->size().h);
  caret_->position(left + caret.x, top - caret.y);
}

void EditBox::draw(Canvas& canvas, const Affine& place, Colour tint, int opacity) {
  Layout::draw(canvas, place, tint, opacity);
  caret_->visible(focused() && timeMs() / 500 % 2 == 0);
}

// --- keyboard

bool EditBox::focused() const { return textInput().box() == this; }
void EditBox::focus() {
  if (onScene()) textInput().begin(*this);
}
void EditBox::blur() {
  if (focused()) textInput().end();
}
void EditBox::shown(bool onScene) {
  if (!onScene) blur();
}

void EditBox::touched(const Touch& touch) {
  Layout::touched(touch);
  if (touch.phase != Phase::Ended) return;
  at_ = nearest(room_->toLocal(touch.now));
  select(false);
  focus();
}

void EditBox::select(bool all) {
  selected_ = all && !text_.empty();
  if (selected_) at_ = text_.size();
  unsettle();
}

void EditBox::replaceSelected() {
  if (!std::exchange(selected_, false)) return;
  text_.clear();
  at_ = 0;
}

void EditBox::composing(std::string_view letters) {
  if (!letters.empty()) replaceSelected();
  composing_ = letters;
  std::erase(composing_, ' ');  // the input method shows blanks between syllables, but does not type them
  unsettle();
}

std::string EditBox::fitting(std::string_view added) const {
  return utf8::part(added, 0, look_.maxChars > 0 ? std::max(0, look_.maxChars - utf8::length(text_)) : -1);
}

void EditBox::typed(std::string_view letters) {
  composing_.clear();
  unsettle();
  std::string added(letters);
  std::replace_if(added.begin(), added.end(), [](unsigned char c) { return c < ' '; }, ' ');  // replaces pasted line ends
  if (!added.empty()) replaceSelected();
  added = fitting(added);
  if (added.empty()) return;
  text_.insert(at_, added);
  at_ += added.size();
}

size_t EditBox::before(size_t at) const {
  while (at > 0 && (text_[--at] & 0xC0) == 0x80) {}
  return at;
}

size_t EditBox::after(size_t at) const {
  if (at < text_.size()) utf8::next(text_, at);
  return at;
}

void EditBox::erase(size_t from, size_t to) {
  if (from == to) return;
  text_.erase(from, to - from);
  moveTo(from);
}

void EditBox::moveTo(size_t at) {
  at_ = at;
  select(false);
}

void EditBox::key(std::string_view name) {
  if (!composing_.empty()) return;  // the input method handles the key
  bool all = selected_;
  if (name == "left") moveTo(all ? 0 : before(at_));
  else if (name == "right") moveTo(after(at_));
  else if (name == "home") moveTo(0);
  else if (name == "end") moveTo(text_.size());
  else if (name == "backspace") erase(all ? 0 : before(at_), at_);
  else if (name == "delete") erase(all ? 0 : at_, after(at_));
  else if (name == "select all") select();
  else if (name == "return") onReturn_();
}
