#pragma once
// A tip made of rows of text, on a board as high as they need. What is longer than the window scrolls.
//
//   TalentTip::TalentTip(...) { addRichLabel(title, palette::brightGold); addLine(); ... drawLayout(); }
#include "ui/kit/controls/tip_board.h"
#include "ui/kit/palette.h"
#include "ui/tips/tip.h"

class BaseTip : public Tip {
 protected:
  explicit BaseTip(float width = 380);
  void addRichLabel(std::string_view text, Colour colour = palette::ivory, float x = 0);
  void addBeside(std::string_view text, Colour colour, float x);  // on the last row
  void addRow(Widget& row);                                       // anything as wide as the content
  void addLine();
  void setFightTotle(int64_t value);  // a row for the combat power
  float contentWidth() const;

  // At the end. What stands above and below the rows does not scroll; each begins at its lower left corner.
  void drawLayout(Widget* above = nullptr, Widget* below = nullptr);
  TipBoard& board() { return *board_; }

 private:
  void place(Widget& row, float x, float height);
  float width_, currentHeight_ = 0;
  Ref<TipBoard> board_;
  Ref<Widget> container_ = make<Widget>();  // rows hang down from it
};
