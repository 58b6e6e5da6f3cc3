#pragma once
#include "engine/scene/label.h"

class EditBox : public Layout {
 public:
  struct Options {
    float w = 200, h = 40;
    int maxChars = 0;  // characters, not bytes; 0 = any number
    int fontSize = 25;
    bool password = false, board = false;  // board: draws a field behind the text
    std::string hint;
    Colour colour = Colour::hex(0x33261C), hintColour = Colour::hex(0x70492C);
  };
  EditBox() : EditBox(Options{}) {}
  explicit EditBox(Options options);
  void text(std::string_view value);  // calls no handler
  std::string text() const override { return text_; }
  const std::string& hint() const { return options_.hint; }
  void hint(std::string value);
  void onBegan(std::function<void()> handler) { onBegan_ = std::move(handler); }
  void onReturn(std::function<void()> handler) { onReturn_ = std::move(handler); }
  // Not called while the box is only covered, because it then gets the keyboard back.
  void onEnded(std::function<void()> handler) { onEnded_ = std::move(handler); }
  bool isFocused() const;
  bool isComposing() const { return !composedText_.empty(); }  // whether an input method is composing text
  void focus();                                                // as if tapped
  void blur();
  void select(bool isSelected = true);  // selects all text, so that typing replaces it
  std::string selectedText() const { return isAllSelected_ && !options_.password ? text_ : ""; }  // "" for a password
  void dispose() override;

 protected:
  void onTouchEvent(const Touch& touch) override;
  void draw(Canvas& canvas, const Affine& transform, Colour tint, int opacity) override;
  void onSceneChange(bool onScene) override;
  void onLayout() override;

 private:
  friend class TextInput;  // passes on keyboard input
  void insert(std::string_view letters);
  void showComposed(std::string_view letters);
  void onKey(std::string_view name);
  std::string cutToLimit(std::string_view added) const;  // the part of `added` for which there is room
  void erase(size_t from, size_t to);
  void eraseSelected();
  void moveCaret(size_t at);
  size_t previousPosition(size_t at) const;  // where the character before this position starts
  size_t nextPosition(size_t at) const;
  size_t positionAt(Point inTextArea) const;  // the caret position for a tap here
  // Lower end of the caret, measured right and down from the text's upper left corner.
  Point caretPointAfter(std::string_view visible) const;
  bool isMultiLine() const;
  std::string visibleText(std::string_view part) const;  // shows the letters of a password as dots

  Options options_;
  std::string text_, composedText_;
  size_t caretPosition_ = 0;  // in bytes
  bool isAllSelected_ = false;
  Ref<Layout> textArea_;  // clips text that is too long
  Ref<Label> label_;
  Ref<Layout> selection_, caret_;  // selection_ is the background of selected text
  Handler<> onBegan_, onReturn_, onEnded_;
};
