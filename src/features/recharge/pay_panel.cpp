/*
 * Shows the offers in rows of two, below the player's VIP icon and progress. showOffers() collects
 * the offers and passes the index of the first offer in each row to rows_, which calls
 * makeOfferRow() to build the row. The offers are rebuilt when the month card changes or the
 * rebate starts or ends, while changes of money or VIP level refresh only the icon and the
 * progress.
 */
#include "features/recharge/pay_panel.h"

#include "core/events/player.h"
#include "core/events/recharge.h"
#include "core/paths.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/welfare/consumen_gift_info.h"
#include "data/model/welfare/welfare_info.h"
#include "data/static/welfare/pay_template.h"
#include "data/static/welfare/vip_template.h"
#include "engine/base/find.h"
#include "features/recharge/pay_item_list.h"
#include "features/recharge/vip_progress.h"
#include "ui/kit/people/vip_icon_view.h"
#include "ui/rules/payment.h"

namespace {

constexpr int OFFERS_PER_ROW = 2;
constexpr float OFFER_COLUMN_WIDTH = 384, OFFER_ROW_HEIGHT = 88;

class PayItem : public View {
 public:
  explicit PayItem(const PayTemplateInfo& offer) : View("PayItem") {
    bool isFirstPurchase = offer.first_yuanbao > 0 && !models::payItemList->hasItem(offer.id);
    bool hasRebate = offer.returnNum > 0 && models::consumenGiftInfo->backGold;
    set("txtmoney", offer.money, texts("PayItem.text1"));
    set("txtbuy", offer.name);
    set("txtgift", giftText(offer, isFirstPurchase));
    showPicture("icon", paths::getDisplayItemPath(offer.pic, "icon.jpg"));
    show("iconV", isFirstPurchase || hasRebate || offer.monthCardType > 0);
    // The rebate picture takes precedence: it replaces the default one even if the offer is also a
    // first purchase or a month card.
    if (hasRebate) showArt("iconV", "outPic/backGold.png");
    // The callback keeps a reference to the offer, so the offer must outlive this item.
    onTap("offerArea", [&offer] { payHandler(offer); });
  }

 private:
  static std::string giftText(const PayTemplateInfo& offer, bool isFirstPurchase) {
    int daysLeft = models::welfareInfo->monthCard.daysLeft;
    // While a month card is running, the days left replace the description.
    if (offer.monthCardType > 0 && daysLeft > 0) return texts("PayItem.text2") + std::to_string(daysLeft) + texts(Word::days);
    bool hasExtraGold = isFirstPurchase && offer.monthCardType == 0;
    // Descriptions are counted from 1. The second one is used for a first purchase with extra
    // gold, but not for month cards. If the wanted description is missing, the text stays empty.
    auto* description = findNth(offer.describe, hasExtraGold ? 2 : 1);
    return description ? *description : "";
  }
};

}  // namespace

PayPanel::PayPanel()
    : PopUp("PayPanel"),
      vipIcon_(put<VipIconView>("vipIconLayer")),
      rows_(at<ListView>("vipsList"), [this](int64_t first) { return makeOfferRow(first); }) {
  set("titleLabel", texts(Word::recharge));
  closeOnMapChange();
  selfInfo().addEventListener(GlobalEventType::playerInfo_vip, &PayPanel::vipUpdateHandler, this);
  selfInfo().moneyInfo.addEventListener(GlobalEventType::playerInfo_money, &PayPanel::vipUpdateHandler, this);
  models::welfareInfo->addEventListener(GlobalEventType::playerInfo_monthInfo, &PayPanel::showOffers, this);
  showDaily([this] {
    bool hasRebate = models::consumenGiftInfo->backGold;
    // hasRebate_ starts as nullopt, which equals neither true nor false, so the first run always
    // shows the offers. Later runs rebuild them only if the rebate has changed.
    if (hasRebate_ == hasRebate) return;
    hasRebate_ = hasRebate;
    showOffers();
  });
  vipUpdateHandler();
}

void PayPanel::showOffers() {
  offers_ = allTemplates::payTemplateList->getPayList();
  std::erase_if(offers_, [](auto* offer) { return offer->monthCardType == PayTemplateInfo::HIDDEN_CARD_TYPE; });
  std::vector<int64_t> firstOfRows;
  // Five offers give the row starts 0, 2 and 4.
  for (int64_t first = 0; first < std::ssize(offers_); first += OFFERS_PER_ROW) firstOfRows.push_back(first);
  // The row ids are mere positions and stay the same when the texts of an offer change. The list
  // is emptied first so that its rows are made anew.
  rows_.show({});
  rows_.show(firstOfRows);
}

Ref<Widget> PayPanel::makeOfferRow(int64_t first) const {
  auto line = make<Layout>();
  line->size(OFFER_COLUMN_WIDTH * OFFERS_PER_ROW, OFFER_ROW_HEIGHT);
  // The second condition matters for an odd number of offers: with five, the row that starts at 4
  // gets a single item.
  for (int column = 0; column < OFFERS_PER_ROW && first + column < std::ssize(offers_); ++column) {
    auto item = make<PayItem>(*offers_[first + column]);
    item->x(OFFER_COLUMN_WIDTH * static_cast<float>(column));
    line->add(*item);
  }
  return line;
}

void PayPanel::vipUpdateHandler() {
  vipIcon_.setLevel(selfInfo().vipLevel);
  // The target is the next level. If the table has no such level, the null pointer makes the
  // progress show the highest level.
  showVipProgress(*this, allTemplates::vipTemplateList->getTemplate(selfInfo().vipLevel + 1));
}
