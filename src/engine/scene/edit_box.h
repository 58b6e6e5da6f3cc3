#pragma once
#include "engine/scene/label.h"

class EditBox : public Layout {
 public:
  struct Look {
    float w = 200, h = 40;
    int maxChars = 0;  // characters, not bytes; 0 = any number
    int fontSize = 25;
    bool password = false, board = false;  // board: with a field drawn behind the text
    std::string hint;
    Colour colour = Colour::hex(0x33261C), hintColour = Colour::hex(0x70492C);
  };
  EditBox() : EditBox(Look{}) {}
  explicit EditBox(Look look);
  void text(std::string_view value);  // raises nothing
  std::string text() const override { return text_; }
  const std::string& hint() const { return look_.hint; }
  void hint(std::string words);
  void onBegan(std::function<void()> handler) { onBegan_ = std::move(handler); }
  void onReturn(std::function<void()> handler) { onReturn_ = std::move(handler); }
  bool focused() const;
  bool composes() const { return !composing_.empty(); }  // by an input method
  void focus();                                          // as if tapped
  void blur();
  void select(bool all = true);                                                     // what is typed next takes the place of it all
  std::string copied() const { return selected_ && !look_.password ? text_ : ""; }  // what a copy takes
  void dispose() override;

 protected:
  void touched(const Touch& touch) override;
  void draw(Canvas& canvas, const Affine& place, Colour tint, int opacity) override;
  void shown(bool onScene) override;
  void laidOut() override;

 private:
  friend class TextInput;  // hands over what the keyboard gives
  void typed(std::string_view letters);
  void composing(std::string_view letters);
  void key(std::string_view name);
  std::string fitting(std::string_view added) const;  // what there is room for
  void erase(size_t from, size_t to);
  void replaceSelected();
  void moveTo(size_t at);
  size_t before(size_t at) const;  // where the character before a place starts
  size_t after(size_t at) const;
  size_t nearest(Point inRoom) const;                // where a tap puts the caret
  Point caretAfter(std::string_view visible) const;  // its lower end, from the letters' upper left corner, down
  bool wraps() const;
  std::string visibleText(std::string_view part) const;  // a password's letters as dots

  Look look_;
  std::string text_, composing_;
  size_t at_ = 0;  // of the caret, in bytes
  bool selected_ = false;
  Ref<Layout> room_;  // cuts off what is too long
  Ref<Label> letters_;
  Ref<Layout> mark_, caret_;  // the first behind letters that are selected
  Handler<> onBegan_, onReturn_;
};
