#pragma once
// All currencies of the local player, by PayType.
//
//   if (purse::check({PayType::GOLD, 30})) send();  // otherwise the player is told which currency is short
#include <string>
#include <string_view>
#include <vector>

#include "core/event.h"
#include "data/static/goods/shop_type.h"

namespace purse {
int64_t balance(PayType::Type payType);  // 0 for an unknown currency
bool has(Price price);                   // true for an unknown currency, which is left to the server to check
bool check(Price price);                 // like has(), but tells the player if the balance is too low

std::string shortage(PayType::Type payType);                // "钻石不足"
std::string_view getMoneyFrameName(PayType::Type payType);  // "" for an unknown currency

// For prices that the server takes from bound gold first: "10绑钻或钻石", or "10钻石" if the player has no bound gold.
std::string anyGoldText(int64_t price);

// A model and the event that it dispatches when one of its balances changes.
struct Source {
  EventDispatcher& model;
  EventType<> event;
};
std::vector<Source> sources();

// Calls `changed` whenever a balance may have changed, until the target is destroyed.
template <class Target>
void watch(void (Target::*changed)(), Target* target) {
  for (auto& [model, event] : sources()) model.addEventListener(event, changed, target);
}
}  // namespace purse
