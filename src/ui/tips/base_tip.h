#pragma once
// A tooltip made of rows of text. Its height follows its content, which scrolls if it is higher than the window.
//
//   TalentTip::TalentTip(...) { addRichLabel(title, palette::brightGold); addLine(); ... drawLayout(); }
#include "ui/kit/controls/tip_board.h"
#include "ui/kit/palette.h"
#include "ui/tips/tip.h"

class BaseTip : public Tip {
 protected:
  explicit BaseTip(float width = 380);
  void addRichLabel(std::string_view text, Colour colour = palette::ivory, float x = 0);
  void addToLastRow(std::string_view text, Colour colour, float x);  // adds text to the last row
  void addRow(Widget& row);                                          // adds any widget that is as wide as the content
  void addLine();
  void setFightTotle(int64_t value);  // adds a row with the combat power
  float contentWidth() const;

  // Call this after the last row. The widgets `above` and `below` the rows do not scroll. Their origin is their lower left corner.
  void drawLayout(Widget* above = nullptr, Widget* below = nullptr);
  TipBoard& board() { return *board_; }

 private:
  void addAt(Widget& row, float x, float height);
  float width_, currentHeight_ = 0;
  Ref<TipBoard> board_;
  Ref<Widget> container_ = make<Widget>();  // contains the rows, which are placed downward from its origin
};
