/*
 * Fills the numbered slots of the layout that both malls use. A slot is cleared before it is
 * filled, so showing it again replaces the old offer.
 */
#include "features/shop/mall_panel.h"

#include "core/texts.h"
#include "features/shop/mystical_shop_item.h"
#include "ui/kit/controls/place.h"

MallPanel::MallPanel(std::string_view titleKey, std::string_view buttonKey) : PopUp("mysticalShopPanel") {
  set("titleLabel", texts(titleKey));
  set("flushBtn", texts(buttonKey));
}

void MallPanel::showOffer(int slotNumber, const MallTemplateInfo* offer, bool isBought, std::function<void()> buy) {
  auto widgetName = formatText("slot%s", slotNumber);
  clearArea(at<Widget>(widgetName));
  // Goods missing from the tables also leave the slot empty, because MysticalShopItem dereferences
  // them unchecked.
  if (offer && offer->getGoodsTemplate()) put<MysticalShopItem>(widgetName, *offer, isBought, std::move(buy));
}
