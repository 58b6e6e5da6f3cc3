/*
 * Compares each money message with the stored balances, reports what has grown, and then stores
 * the new values. The general money event comes last, when the player's honour, prestige and VIP
 * level have been passed on too.
 */
#include "data/model/goods/money_info.h"

#include "core/events/player.h"
#include "core/sounds.h"
#include "core/words.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/people/chat_item_list.h"
#include "data/static/welfare/vip_template.h"

using namespace GlobalEventType;

void MoneyInfo::updateMoney(const MoneyRecord& money) {
  auto announceGain = [](int previous, int current, std::string_view unitKey) {
    // The first balance after a login is no gain: -1 to 500 stays silent, while 500 to 530
    // announces 30. Spending is not announced either.
    if (previous == -1 || current <= previous) return false;
    models::chatItemList->appendGain(int64_t{current} - previous, unitKey);
    return true;
  };
  if (announceGain(gold, money.gold, Word::diamonds)) dispatch(playerInfo_gold);
  if (announceGain(bindGold, money.bindGold, Word::boundDiamonds)) dispatch(playerInfo_bindGold);
  if (announceGain(copper, money.copper, Word::copper)) sounds::playSound(sounds::GETGOLD);
  gold = money.gold;
  bindGold = money.bindGold;
  copper = money.copper;
  updateCharge(money.chargeValue);
  payValue = money.payValue;
  player_.updateHonour(money.honour);
  player_.updatePrestige(money.prestige);
  dispatch(playerInfo_money);
}

void MoneyInfo::updateCharge(int value) {
  // An unchanged value skips both the VIP lookup and the event.
  if (chargeValue == value) return;
  chargeValue = value;
  player_.setVipLevel(allTemplates::vipTemplateList->getLevel(value));
  dispatch(playerRechargeInfo_update);
}

void MoneyInfo::clearAllData() {
  // Back to -1, so that the next message is not announced as a gain.
  gold = bindGold = copper = -1;
  chargeValue = payValue = 0;
}
