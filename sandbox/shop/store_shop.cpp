// Sells the offers of the shop table, and other offers of which a hero can buy only a limited number each day.
#include "data/static/goods/shop_template.h"
#include "engine/base/text.h"
#include "protocol/promotions.h"
#include "protocol/shop.h"
#include "sandbox/bag/bag.h"
#include "sandbox/map/sight.h"
#include "sandbox/saved_data.h"
#include "sandbox/shop/sell.h"

namespace sandbox {

// Ordinary and limited offers are paid for in the same way, through sellOffer() and priceOf();
// limited ones pass more checks first and are counted per hero and day. The client gets an answer
// with the result even if a sale fails, except when its request was invalid.
class StoreShop : public Feature {
 public:
  explicit StoreShop(World& theWorld) : Feature(theWorld) {
    on(MessageType::GOODS_BUY, &StoreShop::buy);
    on(MessageType::SHOP_DISCOUNT, &StoreShop::sendLimitedOffers);
    on(MessageType::SHOP_DISCOUNT_BUY, &StoreShop::buyLimitedOffer);
  }

 private:
  static constexpr int MAX_COUNT_PER_REQUEST = GoodsBuyRequest::MAX_COUNT;

  void buy(Player& player, const GoodsBuyRequest& request) {
    auto* offer = allTemplates::shopTemplateList->getTemplate(request.shopId);
    // The count is checked before any price is worked out, because priceOf() multiplies by it:
    // zero or a negative count would make the goods free or worse.
    if (!offer || !offer->getGoodsTemplate() || request.count < 1 || request.count > MAX_COUNT_PER_REQUEST)
      return world.reportInvalidRequest(player, "buys what is not for sale");
    bool bought = request.buyAndUse ? sellAndUse(player, *offer, request.count) : sellOffer(player, *offer, request.count);
    player.send(MessageType::GOODS_BUY, {bought});
  }

  bool sellOffer(Player& player, const ShopGoodsTemplateInfo& offer, int count) {
    return sell(world, player, {{offer.goodsTemplateId, count}}, priceOf(offer, count));
  }

  // Sells an item that is used immediately: it needs no room in the bag, and the player pays only if it could be used.
  bool sellAndUse(Player& player, const ShopGoodsTemplateInfo& offer, int count) {
    // The price has a single entry, so price[0] is all that has to be compared with what the hero
    // owns.
    auto price = priceOf(offer, count);
    // Here pay() fails, and tells the player what is missing.
    if (world.countOwned(player.hero, price[0].goodsTemplateId) < price[0].count) return world.pay(player, price);
    // The item takes effect before the payment, and nothing here could undo it. That is why the
    // money is checked above, and why a failed use returns before pay().
    if (!world.bag.useImmediately(player, *offer.getGoodsTemplate(), count)) return false;
    return world.pay(player, price);
  }

  static Goods priceOf(const ShopGoodsTemplateInfo& offer, int count) { return times({money(offer.payType, offer.price)}, count); }

  // With a limit of 10 and 3 bought today, 7 are left. For a row without a limit, the table's
  // number is returned as it is, and purchases do not lower it.
  int purchasesLeft(const Player& player, const ShopLimitTemplateInfo& row) {
    return row.isLimited() ? row.limitCount - purchases_[player.id][row.id] : row.limitCount;
  }

  void sendLimitedOffers(Player& player, const ShopDiscountRequest& request) {
    ShopDiscount list{request.type};
    for (auto& row : allTemplates::shopLimitTemplateList->getTemplates())
      if (row.type == request.type) list.offers.push_back({row.id, purchasesLeft(player, row)});
    player.send(MessageType::SHOP_DISCOUNT, list);
  }

  void buyLimitedOffer(Player& player, const ShopDiscountBuyRequest& request) {
    auto* row = allTemplates::shopLimitTemplateList->getTemplate(request.id);
    // The type has to match too, so an offer can be bought only through the shop to which it
    // belongs. A level that is too low counts as an invalid request, while guild level and daily
    // limit below are explained to the player.
    if (!row || row->type != request.type || request.count < 1 || request.count > MAX_COUNT_PER_REQUEST || player.level < row->needLevel)
      return world.reportInvalidRequest(player, "buys what is not for sale");
    bool bought = false;
    if (world.sight.figure(player.hero).guildLevel < row->needLeagueLevel)
      world.refuse(player, formatText("帮派达到%s级后才能购买", row->needLeagueLevel));
    else if (request.count > purchasesLeft(player, *row)) world.refuse(player, formatText("今日还可买%s个", purchasesLeft(player, *row)));
    else bought = sellOffer(player, row->offer, request.count);
    // Counted only after the sale, and by number of goods: if 8 of 10 are bought, a request for 3
    // is refused and one for 2 still passes.
    if (bought) purchases_[player.id][row->id] += request.count;
    player.send(MessageType::SHOP_DISCOUNT_BUY, {bought, request.id, request.count});
    // priceOff serves only this message; the price charged is the row's price. A value of 8 is
    // sent as 80, while 0 and 10 send nothing.
    int tenths = row->offer.priceOff;
    if (bought && tenths > 0 && tenths < 10) player.send(MessageType::OFF_SALE, {tenths * 10});
  }

  // Sends the lists unasked, so that clients do not go on showing yesterday's numbers.
  // insert().second is true only for the first row of a type: limited rows of types 1, 1 and 2
  // cause two messages.
  void onNewDay(Player& player) override {
    std::set<int> shops;
    for (auto& row : allTemplates::shopLimitTemplateList->getTemplates())
      if (row.isLimited() && shops.insert(row.type).second) sendLimitedOffers(player, {LimitedShop::Type{row.type}});
  }

  PerDay<std::map<int, int>> purchases_{world, "shop"};  // by offer id
};

void Features::addStoreShop(World& world) { world.feature<StoreShop>(); }

}  // namespace sandbox
