// The group buy: heroes can buy each offer once in a period. When enough have bought it, all of them are mailed a part of the price.
#include <set>

#include "data/static/activities/festival_template.h"
#include "protocol/festival.h"
#include "sandbox/festival/festival.h"
#include "sandbox/saved_data.h"

namespace sandbox {

// The stored sales belong to one period at a time. They are replaced when another period begins,
// which is checked every second and again before each purchase.
class GroupBuy : public Feature {
 public:
  explicit GroupBuy(World& theWorld) : Feature(theWorld) {
    on(MessageType::DOUBLE_ELEVEN_TWO_INFO, &GroupBuy::sendOffers);
    on(MessageType::DOUBLE_ELEVEN_TWO_BUY, &GroupBuy::answer);
  }

 private:
  using Period = DoubleElevenViewTwoTemplateInfo;
  static constexpr int BOT_BUYERS = 9;  // bots that have bought each offer

  struct PeriodSales {
    ServerTime beganAt{};  // identifies the period, whose id changes when the table is rebuilt
    // Offer numbers start at 1, so offer 1 has index 0.
    std::array<std::set<int64_t>, Period::GOODS> buyers;
    void fields(auto& io) { io(beganAt, buyers); }
  };

  // The end does not belong to the period, so of two adjoining periods only the later one matches
  // at the moment they meet. Returns nullptr between periods.
  const Period* currentPeriod() const {
    for (auto& period : allTemplates::doubleElevenViewTwoTemplateList->getTemplates())
      if (period.beginTime <= world.now() && world.now() < period.endTime) return &period;
    return nullptr;
  }

  // The client gets a result code in either case, so a failure needs no further text. After a
  // purchase everybody gets the new counts.
  void answer(Player& player, const GroupBuyRequest& request) {
    if (!checkFestivalRuns(world, player)) return;
    auto code = buy(player, request);
    player.send(MessageType::DOUBLE_ELEVEN_TWO_BUY, {code});
    if (code == GroupBuyResult::done) sendOffersToAll();
    else world.refuseSilently(player);
  }

  GroupBuyResult::Code buy(Player& player, const GroupBuyRequest& request) {
    // Otherwise a purchase right after the change of period, before the next onSecond(), would be
    // counted among the buyers of the old one.
    beginPeriodIfDue();
    auto* period = currentPeriod();
    // Must come before the number is used to look up the offer and to index the buyers.
    if (request.number < 1 || request.number > Period::GOODS) return GroupBuyResult::noRow;
    if (!period || period->id != request.periodId) return GroupBuyResult::otherPeriod;
    auto offer = period->offer(request.number);
    auto& buyers = sales_->buyers[request.number - 1];
    if (buyers.contains(player.id)) return GroupBuyResult::boughtBefore;
    if (player.hero.gold < offer.price || !world.pay(player, {gold(offer.price)})) return GroupBuyResult::tooLittleGold;
    // Inserted before counting, so that the hero who completes the group is among those who get
    // the rebate.
    buyers.insert(player.id);
    world.give(player, {{offer.templateId, offer.count}});
    // Each buyer gets one rebate. With a threshold of 12, the third hero makes 9 + 3 = 12 and all
    // three get mail; the fourth makes 13 and is the only one to get mail. If the bots alone reach
    // the threshold, each hero gets it at once.
    auto buyerCount = BOT_BUYERS + std::ssize(buyers);
    if (buyerCount == offer.threshold)
      for (int64_t id : buyers) mailRebate(id, offer.price);
    if (buyerCount > offer.threshold) mailRebate(player.id, offer.price);
    return GroupBuyResult::done;
  }

  void mailRebate(int64_t heroId, int price) {
    // Multiplies first, because dividing first would lose more to rounding. At 30 percent, a price
    // of 99 would give 29.
    world.mail(heroId, {"团购返利", "你参加的团购已成团，请收下返利。", {boundGold(price * GroupBuyInfo::REBATE_PERCENT / 100)}});
  }

  void sendOffers(Player& player) {
    GroupBuyInfo info;
    for (auto [number, buyers] : numbered(sales_.read().buyers))
      info.offers.push_back({number, buyers.contains(player.id), BOT_BUYERS + static_cast<int>(buyers.size())});
    player.send(MessageType::DOUBLE_ELEVEN_TWO_INFO, info);
  }

  // Sent one by one, because each message says whether its receiver has bought the offer.
  void sendOffersToAll() {
    for (auto* player : world.onlinePlayers()) sendOffers(*player);
  }

  void onSecond() override { beginPeriodIfDue(); }

  void beginPeriodIfDue() {
    auto* period = currentPeriod();
    // Between periods the old sales stay, so the latest counts can still be shown.
    if (!period || period->beginTime == sales_.read().beganAt) return;
    *sales_ = {period->beginTime, {}};
    sendOffersToAll();
  }

  PerWorld<PeriodSales> sales_{world, "groupBuy"};
};

void Features::addGroupBuy(World& world) { world.feature<GroupBuy>(); }

}  // namespace sandbox
