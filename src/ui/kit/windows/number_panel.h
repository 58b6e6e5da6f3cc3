#pragma once
// A keypad for entering an amount. Only one is open at a time, unless the player lacks copper for a purchase: then a second one opens to
// buy copper.
//
//   NumberPanel::ask({.min = 50, .max = gold, .initial = 50, .onConfirm = [=](int count) {
//     sendGold(friendId, count);
//     return "";  // accepted; any other text is the reason for a refusal, and the panel stays open
//   }});
#include <cstdint>
#include <functional>
#include <optional>
#include <string>

#include "core/words.h"
#include "data/static/goods/shop_type.h"
#include "protocol/shop.h"
#include "ui/kit/windows/pop_up.h"

class GoodsInfo;
struct GoodsTemplateInfo;
struct ShopGoodsTemplateInfo;

class NumberPanel : public PopUp {
 public:
  static constexpr int MAX_COUNT = GoodsBuyRequest::MAX_COUNT;
  using ConfirmHandler = std::function<std::string(int count)>;  // returns the reason for a refusal; empty = accepted
  struct Question {
    const GoodsTemplateInfo* goods = nullptr;  // nullptr: asks for a number only
    int min = 0, max = MAX_COUNT, initial = 1;
    std::string_view buttonKey = Word::ok;
    std::optional<Price> price = {};  // of one item; nullopt: nothing is bought
    bool buyAndUse = false;
    ConfirmHandler onConfirm = {};
  };
  struct Purchase {
    int max = MAX_COUNT;
    std::optional<int> initial = {};  // number shown at first; initialCount() chooses it for nullopt, or if `max` is at least 99
    bool buyAndUse = false;
  };

  static void ask(Question question);
  static void showShopGoodsTemplate(const ShopGoodsTemplateInfo& offer, Purchase purchase, ConfirmHandler onConfirm);
  static void showGoodsInfo(const GoodsInfo& stack, ConfirmHandler onConfirm);

  explicit NumberPanel(Question question);

 private:
  int getCount() const;
  void addDigit(int digit);
  void setTyped(int64_t number);
  void updateView();
  void confirm();
  Question question_;
  bool isConfirming_ = false;
  int64_t typed_ = -1;  // -1: nothing typed yet; the first digit replaces the initial number
};
