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

void TextInput::begin(EditBox& box) {
  if (box_.get() == &box) return SDL_StartTextInput();  // shows the screen keyboard again, which the player may have closed
  end();
  covered_ = {};
  box_ = box;
  SDL_StartTextInput();
  box.unsettle();
  box.onBegan_();
}

void TextInput::end() {
  keep();
  Ref<EditBox> box = box_.get();
  box_ = {};
  if (!box) return;
  SDL_StopTextInput();
  box->select(false);
  if (Scene* scene = app().scene()) scene->y(0);
}

void TextInput::keep() {
  if (!composes()) return;
  std::string letters = box_->composing_;
  typed(letters);
  kept_ = letters;
  SDL_StopTextInput();  // makes the input method forget the text
  SDL_StartTextInput();
}

void TextInput::typed(std::string_view letters) {
  // Some input methods still send the text that they should forget, with blanks between the syllables, and SDL cuts it into pieces. These
  // pieces are ignored, because keep() has already added the text.
  std::string bare(letters);
  std::erase(bare, ' ');
  if (!bare.empty() && kept_.starts_with(bare)) return void(kept_.erase(0, bare.size()));
  kept_.clear();
  if (Ref<EditBox> box = box_.get()) box->typed(letters);
}

void TextInput::composing(std::string_view letters) {
  if (!letters.empty()) kept_.clear();
  if (Ref<EditBox> box = box_.get()) box->composing(letters);
}

// All visible edit boxes, in reading order.
static std::vector<Ref<EditBox>> boxesOnShow() {
  std::vector<Ref<EditBox>> boxes;
  auto collect = [&boxes](auto& self, Node& node) -> void {
    auto* box = dynamic_cast<EditBox*>(&node);
    if (box && touches().reach(*box)) boxes.emplace_back(box);
    for (auto& child : node.children()) self(self, *child);
  };
  if (Scene* scene = app().scene()) collect(collect, *scene);
  std::ranges::stable_sort(boxes, [](auto& a, auto& b) {
    Point one = Touches::middle(*a), other = Touches::middle(*b);
    return one.y != other.y ? one.y > other.y : one.x < other.x;
  });
  return boxes;
}

void TextInput::tab(bool back) {
  auto boxes = boxesOnShow();
  if (boxes.empty()) return;
  if (back) std::ranges::reverse(boxes);
  auto at = std::ranges::find(boxes, box_.get());
  if (at != boxes.end()) ++at;
  auto next = at == boxes.end() ? boxes.front() : *at;
  begin(*next);
  next->select();
}

void TextInput::key(std::string_view name) {
  kept_.clear();
  if (name == "tab" || name == "shift tab") return tab(name != "tab");
  if (name == "escape" && onEscape && !composes()) return onEscape();
  if (Ref<EditBox> box = box_.get()) box->key(name);
}

void TextInput::step(const AppWindow& display) {
  if (EditBox* waiting = covered_.get(); waiting && !box_) {
    if (!Touches::reachable(*waiting)) covered_ = {};
    else if (touches().reach(*waiting)) begin(*waiting);
  }
  EditBox* box = box_.get();
  if (!box) return;
  if (!touches().reach(*box)) {
    if (Touches::reachable(*box)) covered_ = *box;
    return end();
  }
  if (onPhone()) keepInSight();  // not SDL_HasScreenKeyboardSupport(), which is also true on Wayland desktops
  Rect caret = display.toWindowUnits(box->caret_->windowRect());
  auto whole = [](float value) { return static_cast<int>(std::lround(value)); };
  SDL_Rect place{whole(caret.x), whole(caret.y), whole(caret.w), whole(caret.h)};
  SDL_SetTextInputRect(&place);
}

// The screen keyboard of a phone covers the lower half of the screen, so the scene moves up until the edit box is above the keyboard.
void TextInput::keepInSight() {
  Scene* scene = app().scene();
  float bottom = box_->windowRect().y - scene->y();
  scene->y(std::max(0.f, app().windowSize().h * 0.55f - bottom));
}
