#pragma once
// The edit box that has the keyboard, and what the keyboard gives it. For the application and the finger of tests.
//
// What he sees in a box is its text, whatever he touches next. So no screen needs to know that an input method may still compose.
#include <functional>
#include <string>
#include <string_view>

#include "engine/scene/edit_box.h"

class AppWindow;

class TextInput {
 public:
  EditBox* box() const { return box_.get(); }
  bool composes() const { return box_ && box_->composes(); }
  void begin(EditBox& box);
  void end();
  void keep();  // what is still composed
  void typed(std::string_view letters);
  void composing(std::string_view letters);
  std::string copied() const { return box_ ? box_->copied() : ""; }
  // "return", "backspace", "delete", "left", "right", "home", "end"; "tab" and "shift tab" lead to other boxes.
  void key(std::string_view name);
  // A box that is no longer on show, or is covered, loses the keyboard. What has come over it may go again: then it gets it back.
  void step(const AppWindow& display);
  bool returnsTo(const EditBox& box) const { return covered_.get() == &box; }

  std::function<void()> onEscape;  // that key is the game's, unless an input method is composing

 private:
  void tab(bool back);
  void keepInSight();
  WeakRef<EditBox> box_, covered_;
  std::string kept_;  // may come once more
};
TextInput& textInput();
