#include "features/shop/mall_panel.h"

#include "core/texts.h"
#include "features/shop/mystical_shop_item.h"
#include "ui/kit/controls/place.h"

MallPanel::MallPanel(std::string_view title, std::string_view button) : PopUp("mysticalShopPanel") {
  set("titleLabel", texts(title));
  set("flushBtn", texts(button));
}

void MallPanel::showOffer(int slot, const MallTemplateInfo* offer, bool bought, std::function<void()> buy) {
  auto place = filled("slot%s", slot);
  emptied(at<Widget>(place));
  if (offer && offer->getGoodsTemplate()) put<MysticalShopItem>(place, *offer, bought, std::move(buy));
}
