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

class Recharge : public Topic {
 public:
  explicit Recharge(World& theWorld) : Topic(theWorld) {
    on<GiftRequest>(MessageType::MONTH_CARD_INFO, [this](Player& player, auto&) { tellCard(player); });
    on<GiftRequest>(MessageType::MONTH_CARD_FETCH, [this](Player& player, auto&) { fetchCard(player); });
    on(MessageType::BUY_MOTH_CARD, &Recharge::buyCard);
    on(MessageType::PP_DAY_PAY_FETCH, &Recharge::fetchGift);
  }

 private:
  static constexpr int CARD_DAYS = 30, GOLD_A_UNIT = 10;
  static constexpr int BACK_PERCENT = 10;  // percent of the gold that some offers give back, in an event that never ends on this server

  struct Bought {
    int unused = 0;                   // still stored with older heroes
    std::vector<int> amounts, gifts;  // gold amounts of the offers bought, and types of the gifts taken
    int cardEnds = 0;                 // World::today() on the first day without the card
    void fields(auto& io) { io(unused, amounts, gifts, cardEnds); }
  };

  // The month card is paid for, so each of its days brings its reward, even if the player stays away.
  void newDay(Player& player) override {
    int last = World::dayOf(player.hero.seenAt);
    int missed = std::min(world.today(), bought_.read(player.id).cardEnds) - last - cardTaken_.read(player.id, last);
    if (missed > 0) mailUnfetched(world, player.id, "月卡奖励", {boundGold(missed * MonthCard::DAILY_REWARD)});
    tellCard(player);
  }

  void loggedIn(Player& player) override {
    auto& amounts = bought_.read(player.id).amounts;
    player.send(MessageType::PAY_INFO, PayInfo{amounts});
    player.send(MessageType::PAY_PRE, PayPre{player.hero.charged == 0});
    tellGifts(player);
  }

  std::optional<std::string> page(std::string_view path, const Query& query) override {
    if (path != "/game/api/o.php") return {};
    auto value = [&](const char* key) { return query.contains(key) ? query.at(key) : ""; };
    auto offers = allTemplates::payTemplateList->getPayList();
    auto offer = std::ranges::find(offers, toNumber(value("m")).value_or(0), &PayTemplateInfo::money);
    for (auto* player : world.people()) {
      auto& account = player->hero.account;
      if (offer != offers.end() && account.substr(account.find('_') + 1) == value("u")) credit(*player, **offer);
    }
    return "";
  }

  void credit(Player& player, const PayTemplateInfo& offer) {
    auto& amounts = bought_[player.id].amounts;
    bool first = !std::ranges::count(amounts, offer.money * GOLD_A_UNIT);
    if (first) amounts.push_back(offer.money * GOLD_A_UNIT);
    world.purse.recharge(player, offer.yuanbao);
    world.give(player, {boundGold(first && offer.first_yuanbao > 0 ? offer.first_yuanbao : offer.gift_yuanbao)});
    if (offer.returnNum > 0) world.give(player, {boundGold(offer.yuanbao * BACK_PERCENT / 100)});
    world.tip(player, "充值成功（不收取任何费用）");
    loggedIn(player);
    if (offer.monthCardType > 0) extendCard(player);
    tellCard(player);
  }

  void tellGifts(Player& player) {
    auto& bought = bought_.read(player.id);
    DayPayUpdate update;
    for (int type = 1; type <= FirstTemplateList::TRACKS; ++type)
      update.gifts.push_back({1, type, std::ranges::count(bought.gifts, type) ? RechargeGift::TAKEN : 0, 0});
    player.send(MessageType::PP_DAY_PAY_UPDATE, update);
  }

  void fetchGift(Player& player, const GiftRequest& request) {
    auto& bought = bought_[player.id];
    auto* gift = allTemplates::firstTemplateList->getByIdAndTypeTemplate(1, request.which);
    Goods goods = gift ? goodsFor(player.hero, gift->item_list) : Goods{};
    if (claimOnce(world, player, bought.gifts, request.which, gift && player.hero.charged >= gift->amount, goods))
      world.talk.reportGain(player.hero, NoticeCode::firstRewardNotice, goods);
    tellGifts(player);
  }

  MonthCard cardOf(const Player& player) {
    int daysLeft = std::clamp(bought_.read(player.id).cardEnds - world.today(), 0, INT16_MAX);
    int state = daysLeft == 0 ? MonthCard::notBought : cardTaken_.read(player.id) ? MonthCard::takenToday : MonthCard::ready;
    return {MonthCard::KIND, daysLeft, state};
  }

  void tellCard(Player& player) { player.send(MessageType::MONTH_CARD_INFO, MonthCardInfo{{cardOf(player)}}); }

  void extendCard(Player& player) {
    int& ends = bought_[player.id].cardEnds;
    ends = std::max(ends, world.today()) + CARD_DAYS;
  }

  void buyCard(Player& player) {
    if (cardOf(player).daysLeft > 0) return world.refuse(player, "月卡还没有到期");
    if (!world.pay(player, {gold(MonthCard::PRICE)})) return;
    extendCard(player);
    world.give(player, {boundGold(MonthCard::PRICE)});
    tellCard(player);
  }

  void fetchCard(Player& player) {
    if (cardOf(player).state != MonthCard::ready) return world.refuse(player, "今天没有可领取的月卡奖励");
    cardTaken_[player.id] = true;
    world.give(player, {boundGold(MonthCard::DAILY_REWARD)});
    tellCard(player);
  }

  PerHero<Bought> bought_{world, "recharge"};
  PerDay<bool> cardTaken_{world, "monthCard"};
};

}  // namespace

template class Listed<Recharge>;

}  // namespace sandbox
