// The group buy: heroes can buy each offer once in a period. When enough have bought it, all of them are mailed a part of the price.
#include <set>

#include "data/static/activities/festival_template.h"
#include "protocol/festival.h"
#include "sandbox/festival/festival.h"
#include "sandbox/kept.h"

namespace sandbox {

class GroupBuy : public Topic {
 public:
  explicit GroupBuy(World& theWorld) : Topic(theWorld) {
    on(MessageType::DOUBLE_ELEVEN_TWO_INFO, &GroupBuy::tell);
    on(MessageType::DOUBLE_ELEVEN_TWO_BUY, &GroupBuy::answer);
  }

 private:
  using Period = DoubleElevenViewTwoTemplateInfo;
  static constexpr int BOT_BUYERS = 9;  // bots that have bought each offer

  struct Sold {
    int begin = 0;  // server time in seconds; identifies the period, whose id changes when the table is rebuilt
    std::array<std::set<int64_t>, Period::GOODS> buyers;
    void fields(auto& io) { io(begin, buyers); }
  };

  const Period* running() const {
    for (auto& period : allTemplates::doubleElevenViewTwoTemplateList->getTemplates())
      if (period.beginTime <= world.seconds() && world.seconds() < period.endTime) return &period;
    return nullptr;
  }

  void answer(Player& player, const GroupBuyRequest& request) {
    if (!admitToFestival(world, player)) return;
    auto code = buy(player, request);
    player.send(MessageType::DOUBLE_ELEVEN_TWO_BUY, GroupBuyResult{code});
    if (code == GroupBuyResult::done) tellAll();
    else world.refuse(player);
  }

  GroupBuyResult::Code buy(Player& player, const GroupBuyRequest& request) {
    everySecond();
    auto* period = running();
    if (request.number < 1 || request.number > Period::GOODS) return GroupBuyResult::noRow;
    if (!period || period->id != request.periodId) return GroupBuyResult::otherPeriod;
    auto offer = period->offer(request.number);
    auto& buyers = sold_->buyers[static_cast<size_t>(request.number - 1)];
    if (buyers.contains(player.id)) return GroupBuyResult::boughtBefore;
    if (player.hero.gold < offer.price || !world.pay(player, {gold(offer.price)})) return GroupBuyResult::tooLittleGold;
    buyers.insert(player.id);
    world.give(player, {{offer.goodsId, offer.count}});
    auto count = BOT_BUYERS + std::ssize(buyers);
    for (int64_t id : buyers)
      if (count == offer.threshold || (count > offer.threshold && id == player.id)) payBack(id, offer.price);
    return GroupBuyResult::done;
  }

  void payBack(int64_t heroId, int price) {
    world.mail(heroId, {"团购返利", "你参加的团购已成团，请收下返利。", {boundGold(price * GroupBuyInfo::REBATE_PERCENT / 100)}});
  }

  void tell(Player& player) {
    GroupBuyInfo info;
    for (int number = 1; auto& buyers : sold_.read().buyers)
      info.offers.push_back({number++, buyers.contains(player.id), BOT_BUYERS + static_cast<int>(buyers.size())});
    player.send(MessageType::DOUBLE_ELEVEN_TWO_INFO, info);
  }

  void tellAll() {
    for (auto* player : world.people()) tell(*player);
  }

  void everySecond() override {
    auto* period = running();
    if (!period || period->beginTime == sold_.read().begin) return;
    *sold_ = {period->beginTime, {}};
    tellAll();
  }

  PerWorld<Sold> sold_{world, "groupBuy"};
};

template class Listed<GroupBuy>;

}  // namespace sandbox
