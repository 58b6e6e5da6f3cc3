// Sells gold and the month card, which brings a reward each day, and hands out the gifts for the first payments. This server takes no
// money: a bill counts as paid when the client reports it.
#include <algorithm>

#include "core/split.h"
#include "data/static/welfare/first_template.h"
#include "data/static/welfare/pay_template.h"
#include "protocol/system.h"
#include "protocol/welfare.h"
#include "sandbox/bag/purse.h"
#include "sandbox/chat/talk.h"
#include "sandbox/gifts.h"

namespace sandbox {
namespace {

class Recharge : public Feature {
 public:
  explicit Recharge(World& theWorld) : Feature(theWorld) {
    on(MessageType::MONTH_CARD_INFO, [this](Player& player, auto&) { sendCard(player); });
    on(MessageType::MONTH_CARD_FETCH, [this](Player& player, auto&) { claimCardReward(player); });
    on(MessageType::BUY_MOTH_CARD, &Recharge::buyCard);
    on(MessageType::PP_DAY_PAY_FETCH, &Recharge::claimGift);
  }

 private:
  static constexpr int CARD_DAYS = 30;
  static constexpr int REBATE_PERCENT = 10;  // some offers give back a part of the gold, in an event that never ends on this server

  struct Bought {
    int unused = 0;                                // still stored with older heroes
    std::vector<int> boughtAmounts, claimedGifts;  // gold amounts of the offers bought, and types of the gifts taken
    int cardEndDay = 0;                            // World::today() on the first day without the card
    void fields(auto& io) { io(unused, boughtAmounts, claimedGifts, cardEndDay); }
  };

  // The month card is paid for, so each of its days brings its reward, even if the player stays away.
  void onNewDay(Player& player) override {
    int lastDay = World::dayOf(player.hero.seenAt);
    int missedDays = std::min(world.today(), bought_.read(player.id).cardEndDay) - lastDay - hasClaimedCard_.read(player.id, lastDay);
    if (missedDays > 0) mailUnclaimed(world, player.id, "月卡奖励", {boundGold(missedDays * MonthCard::DAILY_REWARD)});
    sendCard(player);
    sendReminder(player);
  }

  void onLogin(Player& player) override { sendPurchases(player); }

  void sendPurchases(Player& player) {
    auto& boughtAmounts = bought_.read(player.id).boughtAmounts;
    player.send(MessageType::PAY_INFO, {boughtAmounts});
    sendReminder(player);
    sendGifts(player);
  }

  // The gift for the first purchase has an icon of its own. From the second day on, a second icon reminds the player of it.
  void sendReminder(Player& player) {
    bool needsReminder = player.hero.boughtGold == 0 && world.daysSinceOpening(player.hero) > 0;
    player.send(MessageType::PAY_PRE, {needsReminder});
  }

  std::optional<std::string> webPage(std::string_view path, const Query& query) override {
    if (path != "/game/api/o.php") return {};
    auto offers = allTemplates::payTemplateList->getPayList();
    auto* offer = firstWith(offers, toNumber(valueAt(query, "m")).value_or(0), &PayTemplateInfo::money);
    if (!offer) return "";
    for (auto* player : world.onlinePlayers()) {
      auto& account = player->hero.account;
      if (account.substr(account.find('_') + 1) == valueAt(query, "u")) credit(*player, *offer);
    }
    return "";
  }

  void credit(Player& player, const PayTemplateInfo& offer) {
    auto& boughtAmounts = bought_[player.id].boughtAmounts;
    int amount = offer.money * PayInfo::AMOUNT_PER_MONEY_UNIT;
    bool isFirstPurchase = !contains(boughtAmounts, amount);
    if (isFirstPurchase) boughtAmounts.push_back(amount);
    world.purse.recharge(player, offer.yuanbao);
    world.give(player, {boundGold(isFirstPurchase && offer.first_yuanbao > 0 ? offer.first_yuanbao : offer.gift_yuanbao)});
    if (offer.returnNum > 0) world.give(player, {boundGold(offer.yuanbao * REBATE_PERCENT / 100)});
    world.showTip(player, "充值成功（不收取任何费用）");
    sendPurchases(player);
    if (offer.monthCardType > 0) extendCard(player);
    sendCard(player);
  }

  void sendGifts(Player& player) {
    auto& bought = bought_.read(player.id);
    DayPayUpdate update;
    for (int type = 1; type <= FirstTemplateList::TRACKS; ++type)
      update.gifts.push_back({1, type, contains(bought.claimedGifts, type) ? RechargeGift::CLAIMED : 0, 0});
    player.send(MessageType::PP_DAY_PAY_UPDATE, update);
  }

  void claimGift(Player& player, const GiftRequest& request) {
    auto& bought = bought_[player.id];
    auto* gift = allTemplates::firstTemplateList->getByIdAndTypeTemplate(1, request.number);
    Goods goods = gift ? goodsFor(player.hero, gift->item_list) : Goods{};
    if (claimOnce(world, player, bought.claimedGifts, request.number, gift && player.hero.boughtGold >= gift->amount, goods))
      world.talk.announceRareGain(player.hero, NoticeCode::firstRewardNotice, goods);
    sendGifts(player);
  }

  MonthCard cardOf(const Player& player) {
    int daysLeft = std::clamp(bought_.read(player.id).cardEndDay - world.today(), 0, INT16_MAX);
    if (daysLeft == 0) return {MonthCard::KIND, daysLeft, MonthCard::notBought};
    return {MonthCard::KIND, daysLeft, hasClaimedCard_.read(player.id) ? MonthCard::takenToday : MonthCard::ready};
  }

  void sendCard(Player& player) { player.send(MessageType::MONTH_CARD_INFO, {{cardOf(player)}}); }

  void extendCard(Player& player) {
    int& endDay = bought_[player.id].cardEndDay;
    endDay = std::max(endDay, world.today()) + CARD_DAYS;
  }

  void buyCard(Player& player) {
    if (cardOf(player).daysLeft > 0) return world.refuse(player, "月卡还没有到期");
    if (!world.pay(player, {gold(MonthCard::PRICE)})) return;
    extendCard(player);
    world.give(player, {boundGold(MonthCard::PRICE)});
    sendCard(player);
  }

  void claimCardReward(Player& player) {
    if (cardOf(player).state != MonthCard::ready) return world.refuse(player, "今天没有可领取的月卡奖励");
    hasClaimedCard_[player.id] = true;
    world.give(player, {boundGold(MonthCard::DAILY_REWARD)});
    sendCard(player);
  }

  PerHero<Bought> bought_{world, "recharge"};
  PerDay<bool> hasClaimedCard_{world, "monthCard"};
};

}  // namespace

void Features::addRecharge(World& world) { world.feature<Recharge>(); }

}  // namespace sandbox
