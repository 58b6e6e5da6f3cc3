/*
 * Shows the offers held in the shop model and sends purchases and refreshes to the server. Sending
 * changes nothing on screen: the slots are redrawn when the model reports a new list or a
 * purchase. An empty model is requested on opening, while a filled one is drawn at once.
 */
#include "features/shop/mystical_shop_panel.h"

#include "core/events/shop.h"
#include "core/global_manager.h"
#include "core/texts.h"
#include "data/model/goods/purse.h"
#include "data/model/goods/shop_info.h"
#include "data/static/goods/color_type.h"
#include "protocol/shop.h"
#include "ui/kit/windows/alert.h"
#include "ui/tips/tips_manager.h"

// The request names only the slot, so the slot must still hold the offer that the player saw.
static void buyShownOffer(int slotNumber, int shownOfferId) {
  auto* offer = models::shenmiShopInfo->getOffer(slotNumber);
  if (offer && offer->templateId == shownOfferId && !offer->bought) CommonMessageAdder::sendShenmiBuy(slotNumber);
}

MysticalShopPanel::MysticalShopPanel() : MallPanel("MysticalShopPanel.text1", "WorldBossItem.text2") {
  show("scoreLayer", false);
  set("timeLabel", texts("MysticalShopPanel.text4"));
  onTap("flushBtn", [this] { askToRefresh(); });

  auto& shop = *models::shenmiShopInfo;
  // The listeners are in place before the request below, so its answer cannot be missed.
  shop.addEventListener(GlobalEventType::update_ShenmiShopInfo, &MysticalShopPanel::showNewOffers, this);
  shop.addEventListener(GlobalEventType::update_ShenmiShopBuy, &MysticalShopPanel::updateSlot, this);
  if (shop.itemList.empty()) CommonMessageAdder::sendShenmiUpdateInfo();
  else showNewOffers();
}

void MysticalShopPanel::showNewOffers() {
  // An open tooltip may belong to an offer that the new list has just replaced.
  globalManager.tipsManager->hide();
  for (int slotNumber = 1; slotNumber <= SLOT_COUNT; ++slotNumber) updateSlot(slotNumber);
}

void MysticalShopPanel::updateSlot(int slotNumber) {
  // The number can also come from the purchase event, and the layout has no widgets beyond
  // SLOT_COUNT.
  if (slotNumber > SLOT_COUNT) return;
  auto* offer = models::shenmiShopInfo->getOffer(slotNumber);
  if (!offer) return showOffer(slotNumber, nullptr, false, {});
  // The callback keeps the id and not the pointer, because the list may change while the tooltip
  // is open; buyShownOffer() then compares the id with what the slot holds.
  int id = offer->templateId;
  showOffer(slotNumber, allTemplates::mysticalShopTemplateList->getTemplate(id), offer->bought,
            [slotNumber, id] { buyShownOffer(slotNumber, id); });
}

void MysticalShopPanel::askToRefresh() {
  if (!purse::check({PayType::GOLD, ShenmiShopInfo::REFRESH_GOLD})) return;
  Alert::ask(*this, {.text = texts("MysticalShopPanel.text2", ColorType::ITEMCOLOR5_STR),
                     .noAlertKey = NoAlertUtils::SHENMI_FLUSH,
                     .onOk = CommonMessageAdder::sendShenmiUpdate});
}
