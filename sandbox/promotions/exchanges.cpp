// Exchanges materials for products, a limited number of times a day.
#include "data/static/goods/exchange_template.h"
#include "protocol/item_uses.h"
#include "protocol/items.h"
#include "sandbox/promotions/periods.h"
#include "sandbox/saved_data.h"

namespace sandbox {
namespace {

// A request passes through answer, which replies with the result in success and failure alike and
// then sends the used-up recipes again. The day's counts link the two: exchange raises them, and
// the list is built from them.
class Exchanges : public Feature {
 public:
  explicit Exchanges(World& theWorld) : Feature(theWorld) {
    on(MessageType::GOODS_EXCHANGE, &Exchanges::answer);
    on(MessageType::GOODS_EXCHANGE_LIST, &Exchanges::sendUsedUpRecipes);
  }

 private:
  static constexpr int BADGE_ID = 711001, FEATHER_ID = 711002;

  void equipForTrial(Player& player) override { world.give(player, {{BADGE_ID, 20}, {FEATHER_ID, 10}}); }

  void onNewDay(Player& player) override { sendUsedUpRecipes(player); }

  // Sends no other recipes, because the client blocks every listed recipe until midnight.
  void sendUsedUpRecipes(Player& player) {
    GoodsExchangeListRecord list;
    for (auto [id, times] : exchangeCounts_.read(player.id)) {
      // A count may belong to a recipe that the table does not hold; it is skipped.
      auto* recipe = allTemplates::exchangeTemplateList->getTemplate(id);
      if (recipe && times >= recipe->limitCount) list.exchanges.push_back({id, times});
    }
    player.send(MessageType::GOODS_EXCHANGE_LIST, list);
  }

  void answer(Player& player, const GoodsExchangeRequest& request) {
    // Must come before exchange: a negative count would pass the limit test there and lower the
    // day's count.
    if (request.count < 1) return world.reportInvalidRequest(player, "exchanges less than once");
    auto result = exchange(player, request);
    if (result != GoodsExchange::done) world.refuseSilently(player);
    player.send(MessageType::GOODS_EXCHANGE, {request.exchangeId, result});
    sendUsedUpRecipes(player);
  }

  // The tests run before anything is taken, and the count rises only after the payment has
  // succeeded, so a failed exchange uses up none of the day's limit.
  GoodsExchange::Result exchange(Player& player, const GoodsExchangeRequest& request) {
    auto* recipe = allTemplates::exchangeTemplateList->getTemplate(request.exchangeId);
    ServerTime openedAt = world.feature<ServerDates>().openedAt(player.hero);
    if (!recipe || !recipe->isOpen(world.now(), openedAt, player.hero.isOnTrial())) return GoodsExchange::notOpen;
    // With a limit of 5 and 3 exchanges done, a request for 2 passes and one for 3 is refused as a
    // whole.
    if (exchangeCounts_[player.id][recipe->id] + request.count > recipe->limitCount) return GoodsExchange::limitReached;
    Goods price = times(recipe->materialIds, request.count);
    // Each entry of the price is compared by itself with what the hero owns. The result of pay
    // still decides.
    auto isMissing = [&](auto& material) { return world.countOwned(player.hero, material.goodsTemplateId) < material.count; };
    if (std::ranges::any_of(price, isMissing) || !world.pay(player, price)) return GoodsExchange::tooLittle;
    exchangeCounts_[player.id][recipe->id] += request.count;
    world.give(player, times(recipe->productIds, request.count));
    return GoodsExchange::done;
  }

  PerDay<std::map<int, int>> exchangeCounts_{world, "exchanges"};  // by recipe id
};

}  // namespace

void Features::addExchanges(World& world) { world.feature<Exchanges>(); }

}  // namespace sandbox
