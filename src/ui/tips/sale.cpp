#include "ui/tips/sale.h"

#include "core/notice.h"
#include "core/texts.h"
#include "data/model/goods/purse.h"
#include "ui/kit/shared/price_view.h"

SaleView::SaleView(Sale sale, Node& tip) : View("goodsTipSale") {
  set("content1", texts("GoodsTipII.text3"));
  set("numLabel", purse::priceText(sale.count));
  set("content2", texts("GoodsTipII.text4"));
  showPrice(*this, "priceLabel", sale.price, {.ink = palette::ivory});
  set("buyBtn", texts(sale.caption));
  onTap("buyBtn", [sale = std::move(sale), &tip] {
    if (selfInfo().vipLevel < sale.vipLow) return notice().tip(texts("GoodsTipII.text16"));
    Ref<Node> held(&tip);
    bool paid = purse::check(sale.price);
    if (paid) sale.buy();
    if (paid || !sale.staysWhenShort) held->dispose();
  });
}
