/*
 * Fills the shared mall window from the VIP table and counts down to the end of the event. No slot
 * is ever marked as bought, and a purchase request names the offer's template id instead of its
 * slot.
 */
#include "features/shop/vip_mall_panel.h"

#include "core/events/player.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/server_clock.h"
#include "data/model/welfare/consumen_gift_info.h"
#include "data/static/goods/shop_template.h"
#include "engine/base/find.h"
#include "protocol/shop.h"
#include "ui/kit/prices/price_view.h"

VipMallPanel::VipMallPanel() : MallPanel("MysticalShopPanel.text3", Word::recharge) {
  show("timeLabel", false);
  set("scoreLabel", texts("MysticalShopPanel.text5"));
  showBalance(*this, "scoreNum", PayType::VIPSCORE);
  onTap("flushBtn", [this] {
    dispose();
    openRecharge();
  });

  timeLeft_.setFormatFunc([](const std::string& time) { return texts("VipMallPanel.timeLeft", time); });
  showDaily([this] {
    int64_t seconds = secondsUntil(models::consumenGiftInfo->integralMallEndTime);
    // Once the end time has passed the result is zero or less, and no countdown is started.
    if (seconds > 0) timeLeft_.showAndStart(seconds);
  });

  showOffers();
  // Each item shows either its price or the VIP level it needs, so a change in the player's VIP
  // state redraws them all.
  selfInfo().addEventListener(GlobalEventType::playerInfo_vip, &VipMallPanel::showOffers, this);
}

void VipMallPanel::showOffers() {
  for (auto [slotNumber, offer] : numbered(allTemplates::vipMallTemplateList->getTemplates())) {
    // Slots are numbered from 1, so the ninth row of the table ends the loop.
    if (slotNumber > SLOT_COUNT) return;
    showOffer(slotNumber, &offer, false, [id = offer.templateId] { CommonMessageAdder::sendVipMallBuy(id); });
  }
}
