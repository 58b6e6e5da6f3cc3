#pragma once
// Passes keyboard input to the edit box that has the focus. The input comes from the application or from simulated touches.
//
// When the player touches something else, text that an input method is still composing is added to the box. So a box always contains the
// text that the player sees in it, and screens need not know about input methods.
#include <functional>
#include <string>
#include <string_view>

#include "engine/scene/edit_box.h"

class AppWindow;

class TextInput {
 public:
  EditBox* box() const { return box_.get(); }
  bool isComposing() const { return box_ && box_->isComposing(); }
  void focus(EditBox& box);
  void blur();
  void keepComposed();  // adds the text that is still being composed to the box
  void insert(std::string_view letters);
  void showComposed(std::string_view letters);
  std::string selectedText() const { return box_ ? box_->selectedText() : ""; }
  // Handles the keys "return", "backspace", "delete", "left", "right", "home" and "end"; "tab" and "shift tab" lead to other boxes.
  void onKey(std::string_view name);
  // A box that is no longer visible, or is covered, loses the keyboard. It gets the keyboard back when it is no longer covered.
  void step(const AppWindow& display);
  bool willReturnTo(const EditBox& box) const { return coveredBox_.get() == &box; }

  std::function<void()> onEscape;  // handles the Escape key, unless an input method is composing

 private:
  void focusNextBox(bool backwards);
  void forgetCoveredBox();
  void moveSceneAboveKeyboard();
  WeakRef<EditBox> box_, coveredBox_;
  std::string keptText_;  // text that keepComposed() has added; the input method may send it once more
};
TextInput& textInput();
