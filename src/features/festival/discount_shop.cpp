/*
 * Fills the shop page from the template row that is valid at the current server time. The
 * constructor calls setInfo once, and from then on the countdown calls it again whenever a period
 * runs out, so the page moves to the next row by itself.
 */
#include "features/festival/discount_shop.h"

#include "core/global_manager.h"
#include "core/texts.h"
#include "data/model/server_clock.h"
#include "engine/base/find.h"
#include "ui/kit/cells/goods_label.h"
#include "ui/kit/controls/place.h"
#include "ui/kit/prices/discount_badge.h"
#include "ui/kit/prices/price_view.h"
#include "ui/tips/tips_manager.h"

DoubleElevenViewThree::DoubleElevenViewThree() : View("DoubleElevenViewThree") {
  set("timeCaption", texts("DoubleElevenViewThree.text1"));
  setInfo();
}

// Shows the goods of the current sales period. After the last period they stay on the page, but the server refuses to sell them.
void DoubleElevenViewThree::setInfo() {
  constexpr int OFFER_COUNT = 6;
  auto* row = allTemplates::doubleElevenViewThreeTemplateList->getCurTemplate(serverTime());
  if (!row) return;
  for (int number = 1; number <= OFFER_COUNT; ++number) {
    std::string widgetName = formatText("offer%s", number);
    // Cleared even when no offer follows: a row with four items after one with six leaves offer5
    // and offer6 empty.
    clearArea(at<Widget>(widgetName));
    if (auto* offer = findNth(row->itemList, number)) showOffer(widgetName, *offer);
  }
  timeLeft_.showAndStart(secondsUntil(row->endTime), [this] { setInfo(); });
}

void DoubleElevenViewThree::showOffer(std::string_view widgetName, DoubleElevenGoodsTemplateInfo::Offer offer) {
  auto& card = put<View>(widgetName, "DoubleElevenViewThreeItem");
  showNamedReward(card, "cell", "nameLabel", {offer.templateId, offer.count});
  showPrice(card, "price", {PayType::GOLD, offer.price}, {.align = Align::Centre});
  showDiscount(card, "badge", offer.discount);
  // The offer is captured by value, because the tap comes long after this call has returned.
  card.onTap("hitArea", [offer] { globalManager.tipsManager->showDoubleElevenGoods(offer.templateId, offer.count, offer.price); });
}
