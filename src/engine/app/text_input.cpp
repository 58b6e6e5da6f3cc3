/*
 * Keeps track of the edit box that has the focus and forwards typed letters, composed text and
 * keys to it. A second reference remembers a box that lost the focus because something covered it.
 * While that reference is set, the end of editing is not reported for this box, and step() gives
 * the focus back once the box can be reached and no other box has it. Text that is still being
 * composed is moved into the box before the focus changes.
 */
#include "engine/app/text_input.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>

#include "engine/app/app.h"
#include "engine/app/display.h"
#include "engine/app/touches.h"

TextInput& textInput() {
  static TextInput input;
  return input;
}

void TextInput::focus(EditBox& box) {
  if (box_.get() == &box) return SDL_StartTextInput();  // shows the screen keyboard again, which the player may have closed
  blur();
  // A returning box is only taken off the waiting place. With a different box, the covered one
  // will not return, so its onEnded_ runs now.
  if (willReturnTo(box)) coveredBox_ = {};
  else forgetCoveredBox();
  box_ = box;
  SDL_StartTextInput();
  box.invalidateLayout();
  box.onBegan_();
}

void TextInput::blur() {
  // This must come first, because it needs box_. The reference is then cleared before onEnded_
  // runs, so that the handler finds no focused box and can focus another one.
  keepComposed();
  EditBox* box = box_.get();
  box_ = {};
  if (!box) return;
  SDL_StopTextInput();
  box->select(false);
  if (Scene* scene = app().scene()) scene->y(0);
  if (!willReturnTo(*box)) box->onEnded_();
}

void TextInput::forgetCoveredBox() {
  EditBox* box = coveredBox_.get();
  coveredBox_ = {};
  if (box) box->onEnded_();
}

void TextInput::keepComposed() {
  if (!isComposing()) return;
  std::string letters = box_->composedText_;
  insert(letters);
  // Set after insert(), which clears keptText_ when it adds text.
  keptText_ = letters;
  SDL_StopTextInput();  // makes the input method forget the text
  SDL_StartTextInput();
}

void TextInput::insert(std::string_view letters) {
  // Some input methods still send the text that they should forget, with blanks between the syllables, and SDL cuts it into pieces. These
  // pieces are ignored, because keepComposed() has already added the text.
  std::string withoutBlanks(letters);
  std::erase(withoutBlanks, ' ');
  // Example: with "nihao" kept, the piece "ni " leaves "hao", and the piece "hao" leaves nothing.
  // Text that doesn't match the beginning is new input and goes to the box.
  if (!withoutBlanks.empty() && keptText_.starts_with(withoutBlanks)) {
    keptText_.erase(0, withoutBlanks.size());
    return;
  }
  keptText_.clear();
  if (EditBox* box = box_.get()) box->insert(letters);
}

void TextInput::showComposed(std::string_view letters) {
  if (!letters.empty()) keptText_.clear();
  if (EditBox* box = box_.get()) box->showComposed(letters);
}

// In reading order.
static std::vector<Ref<EditBox>> visibleBoxes() {
  std::vector<Ref<EditBox>> boxes;
  auto collect = [&boxes](auto& self, Node& node) -> void {
    auto* box = dynamic_cast<EditBox*>(&node);
    if (box && touches().canReach(*box)) boxes.emplace_back(box);
    for (auto& child : node.children()) self(self, *child);
  };
  if (Scene* scene = app().scene()) collect(collect, *scene);
  std::ranges::stable_sort(boxes, [](auto& a, auto& b) {
    Point middleA = Touches::middle(*a), middleB = Touches::middle(*b);
    // Window y grows upwards, so the greater y comes first.
    return middleA.y != middleB.y ? middleA.y > middleB.y : middleA.x < middleB.x;
  });
  return boxes;
}

void TextInput::focusNextBox(bool backwards) {
  auto boxes = visibleBoxes();
  if (boxes.empty()) return;
  if (backwards) std::ranges::reverse(boxes);
  // From the last box, or without a focused box in the list, the search goes on at the front. For
  // A, B, C, the box after C is A; backwards, the one after A is C.
  auto at = std::ranges::find(boxes, box_.get());
  if (at != boxes.end()) ++at;
  auto next = at == boxes.end() ? boxes.front() : *at;
  focus(*next);
  next->select();
}

void TextInput::onKey(std::string_view name) {
  keptText_.clear();
  if (name == "tab" || name == "shift tab") return focusNextBox(name != "tab");
  if (name == "escape" && onEscape && !isComposing()) return onEscape();
  if (EditBox* box = box_.get()) box->onKey(name);
}

void TextInput::step(const AppWindow& display) {
  EditBox* covered = coveredBox_.get();
  if (covered && !box_) {
    if (!Touches::isTouchable(*covered)) forgetCoveredBox();
    else if (touches().canReach(*covered)) focus(*covered);
  }
  EditBox* box = box_.get();
  if (!box) return;
  if (!touches().canReach(*box)) {
    // Must be set before blur(), which would otherwise run onEnded_ for a box that is only
    // covered.
    if (Touches::isTouchable(*box)) coveredBox_ = *box;
    return blur();
  }
  if (isPhone()) moveSceneAboveKeyboard();  // not SDL_HasScreenKeyboardSupport(), which is also true on Wayland desktops
  Rect caret = display.toWindowUnits(box->caret_->windowRect());
  auto rounded = [](float value) { return static_cast<int>(std::lround(value)); };
  SDL_Rect caretArea{rounded(caret.x), rounded(caret.y), rounded(caret.w), rounded(caret.h)};
  SDL_SetTextInputRect(&caretArea);
}

void TextInput::moveSceneAboveKeyboard() {
  constexpr float KEYBOARD_HEIGHT = 0.55f;  // as a part of the screen's height
  Scene* scene = app().scene();
  // Without the scene's own shift, the result is the same in each frame. Example: at height 1000
  // the keyboard takes 550, so a box at 200 lifts the scene by 350. In the next frame the box is
  // at 550, and 550 - 350 is 200 again.
  float boxBottom = box_->windowRect().y - scene->y();
  scene->y(std::max(0.f, app().windowSize().h * KEYBOARD_HEIGHT - boxBottom));
}
