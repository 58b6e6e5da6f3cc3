/*
 * Fills the lower part of a shop tooltip from a Sale and, on a tap, checks the VIP level before
 * the money, so that sale.buy runs only when both suffice.
 */
#include "ui/tips/sale.h"

#include "core/notice.h"
#include "core/texts.h"
#include "data/model/goods/purse.h"
#include "data/model/hero/self_player_info.h"
#include "ui/kit/prices/price_view.h"

SaleView::SaleView(Sale sale, Node& tip, TextKeys keys) : View("goodsTipSale") {
  set("content1", texts(keys.beforeCount));
  set("numLabel", amountText(sale.count, ALL_DECIMALS, sale.shorten));
  set("content2", texts(keys.afterCount));
  showPrice(*this, "priceLabel", sale.price, {.ink = palette::ivory, .shorten = sale.shorten});
  set("buyBtn", texts(sale.captionKey));
  // The handler takes over `sale` by move, so code added after this line must not read it. `tip`
  // is only referenced and has to outlive the button.
  onTap("buyBtn", [sale = std::move(sale), &tip, keys] {
    if (selfInfo().vipLevel < sale.vipLow) return notice().showTip(texts(keys.vipTooLow, sale.vipLow));
    bool canPay = purse::has(sale.price);
    if (canPay) sale.buy();
    else notice().showTip(sale.price.payType == PayType::VIPSCORE ? texts(keys.scoreTooLow) : purse::shortage(sale.price.payType));
    // A refusal because of the VIP level has already returned, so it leaves the tooltip open
    // whatever staysOpenWithoutMoney says.
    if (canPay || !sale.staysOpenWithoutMoney) tip.dispose();
  });
}
