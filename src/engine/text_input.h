#pragma once
// The edit box that has the keyboard, and what the keyboard gives it. For the application and the finger of tests.
#include <string_view>

#include "engine/edit_box.h"

class Display;

class TextInput {
 public:
  EditBox* box() const { return box_.get(); }
  void begin(EditBox& box);
  void end();
  void typed(std::string_view letters);
  void composing(std::string_view letters);
  void key(std::string_view name);                          // "return", "backspace", "delete", "left", "right", "home", "end"; "tab" goes on to the next box
  void step(const Display& display);                        // a box that is no longer on show loses the keyboard

 private:
  void tab(bool back);
  void keepInSight();
  WeakRef<EditBox> box_;
};
TextInput& textInput();
