/*
 * Ties each supported pay type to its icon, its shortage text and a function that reads the
 * balance from the model that owns it. No balance is stored here, so each question is answered
 * with the model's current value. sources() is a separate list, so a currency added to the table
 * also needs its model and event there unless an entry already covers it.
 */
#include "data/model/goods/purse.h"

#include <algorithm>

#include "core/events/guild.h"
#include "core/events/player.h"
#include "core/events/shop.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/goods/shop_info.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/people/league_info.h"

namespace purse {
namespace {

struct Currency {
  // The balance is a plain function pointer, which lambdas without captures convert to. It is
  // called only on demand, so the table can be constant although the models change.
  PayType::Type payType;
  std::string_view frame, shortageKey;
  int (*balance)();
};

constexpr Currency CURRENCIES[] = {
    {PayType::GOLD, "icon/ui_moneyIcon1.png", Word::notEnoughDiamonds, [] { return selfInfo().moneyInfo.gold; }},
    {PayType::BINGDGOLD, "icon/ui_bindGoldIcon.png", "common.btnlabel30", [] { return selfInfo().moneyInfo.bindGold; }},
    {PayType::COPPER, "icon/ui_moneyIcon2.png", Word::notEnoughCopper, [] { return selfInfo().moneyInfo.copper; }},
    {PayType::GONGXIAN, "icon/ui_banggongIcon.png", "GoodsInfoTester.text16", [] { return models::leagueInfo->myGongxian; }},
    {PayType::HONOUR, "icon/ui_honourIcon.png", "GoodsInfoTester.text17", [] { return selfInfo().honour; }},
    {PayType::PRESTIGE, "icon/ui_featIcon.png", "GoodsInfoTester.text18", [] { return selfInfo().prestige; }},
    {PayType::VIPSCORE, "outPic/vipScoreIcon.png", Synonym::notEnoughPoints, [] { return models::vipMallInfo->vipScore; }},
};

const Currency* currencyOf(PayType::Type payType) { return findBy(CURRENCIES, payType, &Currency::payType); }

}  // namespace

int64_t balance(PayType::Type payType) {
  auto* currency = currencyOf(payType);
  // Gold, bound gold and copper are -1 until the server has sent them, which must count as 0.
  return currency ? std::max(0, currency->balance()) : 0;
}

// A balance equal to the price is enough.
bool has(Price price) { return !currencyOf(price.payType) || balance(price.payType) >= price.amount; }

bool check(Price price) {
  if (has(price)) return true;
  notice().showTip(shortage(price.payType));
  return false;
}

std::string shortage(PayType::Type payType) {
  auto* currency = currencyOf(payType);
  return currency ? texts(currency->shortageKey) : "";
}

std::string_view getMoneyFrameName(PayType::Type payType) {
  auto* currency = currencyOf(payType);
  return currency ? currency->frame : "";
}

// Only asks whether there is bound gold at all: with 3 bound and a price of 10, the text still
// names both kinds.
std::string anyGoldText(int64_t price) { return texts(balance(PayType::BINGDGOLD) > 0 ? "purse.anyGold" : Word::diamondAmount, price); }

std::vector<Source> sources() {
  using namespace GlobalEventType;
  // The first entry covers gold, bound gold and copper, because each money message ends with this
  // event. The entries refer to the models and do not copy them.
  return {{selfInfo().moneyInfo, playerInfo_money},
          {selfInfo(), playerInfo_honour},
          {selfInfo(), playerInfo_prestige},
          {*models::leagueInfo, league_myInfo},
          {*models::vipMallInfo, update_VipMallInfo}};
}

}  // namespace purse
