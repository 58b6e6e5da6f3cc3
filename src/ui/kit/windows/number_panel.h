#pragma once
// How many? A keypad for an amount. One is open at a time, and a second one for what is missing to pay.
//
//   NumberPanel::ask({.least = 50, .most = gold, .preset = 50, .confirmed = [=](int count) {
//     sendGold(friendId, count);
//     return "";  // done; a text would be a refusal, and the panel stays open
//   }});
#include <cstdint>
#include <functional>
#include <optional>
#include <string>

#include "data/static/goods/shop_type.h"
#include "ui/kit/windows/pop_up.h"

class GoodsInfo;
struct GoodsTemplateInfo;
struct ShopGoodsTemplateInfo;

class NumberPanel : public PopUp {
 public:
  static constexpr int MOST = 999;
  using Confirmed = std::function<std::string(int count)>;
  struct Question {
    const GoodsTemplateInfo* goods = nullptr;  // none: a bare number
    int least = 0, most = MOST, preset = 1;
    std::string_view confirm = "common.btnlabel1";  // a key of the texts
    std::optional<Price> price = {};                // of one, in a purchase
    bool buyAndUse = false;
    Confirmed confirmed = {};
  };
  struct Purchase {
    int most = MOST;
    std::optional<int> preset = {};  // none: as many as the purse allows
    bool buyAndUse = false;
  };

  static void ask(Question question);
  static void showShopGoodsTemplate(const ShopGoodsTemplateInfo& offer, Purchase purchase, Confirmed confirmed);
  static void showGoodsInfo(const GoodsInfo& stack, Confirmed confirmed);

  explicit NumberPanel(Question question);

 private:
  int getCount() const;
  void addDigit(int digit);
  void type(int64_t number);
  void updateView();
  void confirm();
  Question question_;
  bool confirming_ = false;
  int64_t typed_ = -1;  // -1: the preset stands there, and gives way to the first digit
};
