#pragma once
#include "engine/scene/label.h"

class EditBox : public Layout {
 public:
  struct Look {
    float w = 200, h = 40;
    int maxChars = 0;  // characters, not bytes; 0 = any number
    int fontSize = 25;
    bool password = false, board = false;  // board: draws a field behind the text
    std::string hint;
    Colour colour = Colour::hex(0x33261C), hintColour = Colour::hex(0x70492C);
  };
  EditBox() : EditBox(Look{}) {}
  explicit EditBox(Look look);
  void text(std::string_view value);  // calls no handler
  std::string text() const override { return text_; }
  const std::string& hint() const { return look_.hint; }
  void hint(std::string words);
  void onBegan(std::function<void()> handler) { onBegan_ = std::move(handler); }
  void onReturn(std::function<void()> handler) { onReturn_ = std::move(handler); }
  bool focused() const;
  bool composes() const { return !composing_.empty(); }  // whether an input method is composing text
  void focus();                                          // as if tapped
  void blur();
  void select(bool all = true);                                                     // selects all text, so that typing replaces it
  std::string copied() const { return selected_ && !look_.password ? text_ : ""; }  // the text for the clipboard; "" if nothing is selected
  void dispose() override;

 protected:
  void touched(const Touch& touch) override;
  void draw(Canvas& canvas, const Affine& place, Colour tint, int opacity) override;
  void shown(bool onScene) override;
  void laidOut() override;

 private:
  friend class TextInput;  // passes on keyboard input
  void typed(std::string_view letters);
  void composing(std::string_view letters);
  void key(std::string_view name);
  std::string fitting(std::string_view added) const;  // the part of `added` for which there is room
  void erase(size_t from, size_t to);
  void replaceSelected();
  void moveTo(size_t at);
  size_t before(size_t at) const;  // where the character before this position starts
  size_t after(size_t at) const;
  size_t nearest(Point inRoom) const;                // the caret position for a tap here
  Point caretAfter(std::string_view visible) const;  // lower end of the caret, measured right and down from the text's upper left corner
  bool wraps() const;
  std::string visibleText(std::string_view part) const;  // shows the letters of a password as dots

  Look look_;
  std::string text_, composing_;
  size_t at_ = 0;  // position of the caret in bytes
  bool selected_ = false;
  Ref<Layout> room_;  // clips text that is too long
  Ref<Label> letters_;
  Ref<Layout> mark_, caret_;  // mark_ is the background of selected text
  Handler<> onBegan_, onReturn_;
};
