#pragma once
// A letter in the mailbox: its title, the beginning of its text, and the first attached item.
#include "ui/kit/view.h"

class GoodsInfoGrid;

class LetterItem : public View {
 public:
  LetterItem(int64_t letterId, std::function<void()> open);

 private:
  void updateInfo(int64_t letterId);
  void showLetter(std::string_view daysKey);
  int64_t letterId_;
  GoodsInfoGrid& grid_;  // shows the first attachment
};
