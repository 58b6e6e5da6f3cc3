#pragma once
// All that the own player can pay with, by PayType.
//
//   if (purse::check({PayType::GOLD, 30})) send();  // else the player is told what is short
#include <string>
#include <string_view>
#include <vector>

#include "core/event.h"
#include "data/static/goods/shop_type.h"

namespace purse {
int64_t balance(int payType);  // 0 of a currency that we do not know
bool has(Price price);         // of a currency that we do not know the server decides
bool check(Price price);       // the same, with a word to the player

std::string shortage(int payType);                // "钻石不足"
std::string_view getMoneyFrameName(int payType);  // "" for a currency that we do not know
std::string amountText(int64_t amount);           // from 10000 on in ten-thousands, cut after one decimal: "12.3万"
std::string priceText(int64_t amount);            // the same, with every decimal: "1.2345万"

std::string anyGoldText(int64_t price);  // "10绑钻或钻石": where the server takes bound gold first

// Where a change of a balance is told.
struct Source {
  EventDispatcher& model;
  EventType<> event;
};
std::vector<Source> sources();

// Calls back whenever a balance may have changed, as long as the target lives.
template <class Target>
void watch(void (Target::*changed)(), Target* target) {
  for (auto& [model, event] : sources()) model.addEventListener(event, changed, target);
}
}  // namespace purse
