#include "data/model/goods/money_info.h"

#include "core/events/player.h"
#include "core/sounds.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/people/chat_item_list.h"
#include "data/static/welfare/vip_template.h"

using namespace GlobalEventType;

void MoneyInfo::updateMoney(const MoneyRecord& money) {
  // Announces a gain in the chat. Losses and the first values after login are not announced.
  auto gain = [](int known, int now, std::string_view unit) {
    if (known == -1 || now <= known) return false;
    models::chatItemList->appendGain(int64_t{now} - known, unit);
    return true;
  };
  if (gain(gold, money.gold, "common.btnlabel58")) dispatch(playerInfo_gold);
  if (gain(bindGold, money.bindGold, "common.btnlabel9")) dispatch(playerInfo_bindGold);
  if (gain(copper, money.copper, "common.btnlabel67")) sounds::playSound(sounds::GETGOLD);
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
  if (chargeValue == value) return;
  chargeValue = value;
  player_.setVipLevel(allTemplates::vipTemplateList->getLevel(value));
  dispatch(playerRechargeInfo_update);
}

void MoneyInfo::clearAllData() {
  gold = bindGold = copper = -1;
  chargeValue = payValue = 0;
}
