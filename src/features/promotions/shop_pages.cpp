/*
 * Lays out a grid of discount cards, then asks the server for the shop's offers and puts them into
 * the cards. Offers and cards are matched by index alone, so the order in which the constructor
 * adds cards decides where an offer appears.
 */
#include "features/promotions/shop_pages.h"

#include <algorithm>

#include "core/events/goods.h"
#include "core/events/shop.h"
#include "features/promotions/discount_card.h"
#include "protocol/shop.h"

DiscountShopView::DiscountShopView(LimitedShop::Type shop) : OpenPage("openCards"), shop_(shop) {
  constexpr Point CARD_DISTANCE{243, 218};
  auto addCard = [&](DiscountCard::Kind kind, int column, int row) {
    cards_.push_back(&put<DiscountCard>("cards", kind));
    cards_.back()->position(CARD_DISTANCE.x * static_cast<float>(column), CARD_DISTANCE.y * static_cast<float>(row));
  };
  // The large card takes the whole first column, leaving two columns of small ones: five cards in
  // all. The other shop has six equal cards.
  bool hasLargeCard = shop == LimitedShop::newServerDiscounts;
  auto kind = hasLargeCard ? DiscountCard::small : DiscountCard::special;
  if (hasLargeCard) addCard(DiscountCard::large, 0, 0);
  // Row 1 is filled before row 0. With a large card, the places after it are (1,1), (2,1), (1,0)
  // and (2,0).
  for (int row : {1, 0})
    for (int column = hasLargeCard ? 1 : 0; column < 3; ++column) addCard(kind, column, row);
  models::discountGoodsList->addEventListener(GlobalEventType::shop_discount, &DiscountShopView::updateData, this);
  CommonMessageAdder::sendShopDiscount(shop);
}

void DiscountShopView::updateData() {
  auto offers = models::discountGoodsList->getListByType(shop_);
  // Offers beyond the last card are not shown, and cards without an offer get no data.
  for (size_t i = 0; i < std::min(offers.size(), cards_.size()); ++i) cards_[i]->setData(offers[i]);
}
