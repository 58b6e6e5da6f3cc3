#pragma once
// How many? A keypad for an amount:
//
//   NumberPanel::ask({.goods = goods->getTemplate(), .most = goods->count, .preset = goods->count, .confirmed = [=](int count) {
//     CommonMessageAdder::goodsBatchUse(position, count);
//     return "";                                             // done; a text would be a refusal, and the panel stays open
//   }});
#include <cstdint>
#include <functional>
#include <string>

#include "ui/kit/windows/pop_up.h"

struct GoodsTemplateInfo;

class NumberPanel : public PopUp {
 public:
  struct Question {
    const GoodsTemplateInfo* goods = nullptr;  // none: a bare number
    int least = 0, most = 999, preset = 1;
    std::string_view confirm = "common.btnlabel1";  // a key of the texts
    // Of a purchase: the price of one, the picture of the money, and how much of it the player has.
    int64_t price = 0;
    std::string_view currency = {};
    int64_t purse = 0;
    std::function<std::string(int count)> confirmed = {};
  };
  static void ask(Question question);
  explicit NumberPanel(Question question);

 private:
  int getCount() const;
  void type(int64_t number);
  void updateView();
  void confirm();
  Question question_;
  int64_t typed_ = -1;  // -1: the preset stands there, and gives way to the first digit
};
