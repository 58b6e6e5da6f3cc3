// Exchanges materials for products, a limited number of times a day.
#include "data/static/goods/exchange_template.h"
#include "protocol/item_uses.h"
#include "protocol/items.h"
#include "sandbox/kept.h"
#include "sandbox/promotions/periods.h"

namespace sandbox {
namespace {

class Exchanges : public Topic {
 public:
  explicit Exchanges(World& theWorld) : Topic(theWorld) {
    on(MessageType::GOODS_EXCHANGE, &Exchanges::answer);
    on(MessageType::GOODS_EXCHANGE_LIST, &Exchanges::tell);
  }

 private:
  static constexpr int BADGE = 711001, FEATHER = 711002;

  void equipForTrial(Player& player) override { world.give(player, {{BADGE, 20}, {FEATHER, 10}}); }

  void newDay(Player& player) override { tell(player); }

  // Lists only the recipes that are used up for today, because the client blocks every listed recipe until midnight.
  void tell(Player& player) {
    GoodsExchangeListRecord list;
    for (auto [id, times] : made_.read(player.id))
      if (auto* recipe = allTemplates::exchangeTemplateList->getTemplate(id); recipe && times >= recipe->limitCount)
        list.exchanges.push_back({id, times});
    player.send(MessageType::GOODS_EXCHANGE_LIST, list);
  }

  void answer(Player& player, const GoodsExchangeRequest& request) {
    if (request.count < 1) return world.complain(player, "exchanges less than once");
    int result = exchange(player, request);
    if (result != GoodsExchange::done) world.refuse(player);
    player.send(MessageType::GOODS_EXCHANGE, GoodsExchange{request.id, result});
    tell(player);
  }

  int exchange(Player& player, const GoodsExchangeRequest& request) {
    auto* recipe = allTemplates::exchangeTemplateList->getTemplate(request.id);
    if (!recipe || !recipe->isOpen(world.seconds(), world.topic<ServerDates>().opening(player.hero))) return GoodsExchange::notOpen;
    if (made_[player.id][recipe->id] + request.count > recipe->limitCount) return GoodsExchange::limitReached;
    Goods price = times(recipe->materialIds, request.count);
    auto lacks = [&](auto& material) { return world.owns(player.hero, material.goodsTemplateId) < material.count; };
    if (std::ranges::any_of(price, lacks) || !world.pay(player, price)) return GoodsExchange::tooLittle;
    made_[player.id][recipe->id] += request.count;
    world.give(player, times(recipe->productIds, request.count));
    return GoodsExchange::done;
  }

  PerDay<std::map<int, int>> made_{world, "exchanges"};  // number of exchanges, by recipe id
};

}  // namespace

template class Listed<Exchanges>;

}  // namespace sandbox
