#include "ui/tips/sale.h"

#include "core/notice.h"
#include "core/texts.h"
#include "data/model/goods/purse.h"
#include "data/model/hero/self_player_info.h"
#include "ui/kit/shared/price_view.h"

SaleView::SaleView(Sale sale, Node& tip, Words words) : View("goodsTipSale") {
  set("content1", texts(words.beforeCount));
  set("numLabel", purse::priceText(sale.count));
  set("content2", texts(words.afterCount));
  showPrice(*this, "priceLabel", sale.price, {.ink = palette::ivory});
  set("buyBtn", texts(sale.caption));
  onTap("buyBtn", [sale = std::move(sale), &tip, words] {
    if (selfInfo().vipLevel < sale.vipLow) return notice().showTip(texts("MysticalShopItem.text1", sale.vipLow));
    Ref<Node> openTip(&tip);  // keeps the tooltip alive
    bool canPay = purse::has(sale.price);
    if (canPay) sale.buy();
    else notice().showTip(sale.price.payType == PayType::VIPSCORE ? texts(words.scoreTooLow) : purse::shortage(sale.price.payType));
    if (canPay || !sale.staysOpenWithoutMoney) openTip->dispose();
  });
}
