#pragma once
// A keypad for entering an amount. Only one is open at a time, unless the player lacks copper for a purchase: then a second one opens to
// buy copper.
//
//   NumberPanel::ask({.least = 50, .most = gold, .preset = 50, .confirmed = [=](int count) {
//     sendGold(friendId, count);
//     return "";  // accepted; any other text is the reason for a refusal, and the panel stays open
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
    const GoodsTemplateInfo* goods = nullptr;  // nullptr: asks for a number only
    int least = 0, most = MOST, preset = 1;
    std::string_view confirm = "common.btnlabel1";  // text key of the button's caption
    std::optional<Price> price = {};                // of one item; nullopt: nothing is bought
    bool buyAndUse = false;
    Confirmed confirmed = {};
  };
  struct Purchase {
    int most = MOST;
    std::optional<int> preset = {};  // number shown at first; presetOf() chooses it for nullopt, or if `most` is at least 99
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
  int64_t typed_ = -1;  // -1: nothing typed yet; the first digit replaces the preset
};
