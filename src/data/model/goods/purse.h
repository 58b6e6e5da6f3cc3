#pragma once
// All that the own player can pay with, by PayType.
//
//   if (purse::check({PayType::GOLD, 30})) send();  // else the player is told what is short
#include <string>
#include <string_view>

#include "core/events/league.h"
#include "core/events/player.h"
#include "core/events/welfare.h"
#include "data/model/goods/shop_info.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/people/league_info.h"
#include "data/static/goods/shop_type.h"

namespace purse {
int64_t balance(int payType);  // 0 of a currency that we do not know
bool has(Price price);         // of a currency that we do not know the server decides
bool check(Price price);       // the same, with a word to the player

std::string shortage(int payType);                // "钻石不足"
std::string_view getMoneyFrameName(int payType);  // "" for a currency that we do not know
std::string amountText(int64_t amount);           // from 10000 on in ten-thousands, cut after one decimal: "12.3万"
std::string priceText(int64_t amount);            // the same, with every decimal: "1.2345万"

// Where the server takes bound gold first, and other gold for what is left.
Price restAfterBound(int64_t price);
std::string anyGoldText(int64_t price);  // "10绑钻或钻石"

// Calls back whenever a balance may have changed, as long as the target lives.
template <class Target>
void watch(void (Target::*changed)(), Target* target) {
  using namespace GlobalEventType;
  selfInfo().moneyInfo.addEventListener(playerInfo_money, changed, target);
  selfInfo().addEventListener(playerInfo_honour, changed, target);
  selfInfo().addEventListener(playerInfo_prestige, changed, target);
  models::leagueInfo->addEventListener(league_myInfo, changed, target);
  models::vipMallInfo->addEventListener(update_VipMallInfo, changed, target);
}
}  // namespace purse
