#include "features/recharge/pay_panel.h"

#include <utility>

#include "core/events/player.h"
#include "core/events/welfare.h"
#include "core/paths.h"
#include "core/texts.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/welfare/consumen_gift_info.h"
#include "data/model/welfare/pay_item_list.h"
#include "data/model/welfare/welfare_info.h"
#include "data/static/welfare/pay_template.h"
#include "data/static/welfare/vip_template.h"
#include "features/recharge/vip_progress.h"
#include "ui/kit/shared/vip_icon_view.h"
#include "ui/rules/payment.h"

namespace {

constexpr size_t OFFERS_A_LINE = 2;
constexpr float OFFER_STEP = 384, OFFER_HEIGHT = 88;

class PayItem : public View {
 public:
  explicit PayItem(const PayTemplateInfo& offer) : View("PayItem") {
    bool firstTime = offer.first_yuanbao > 0 && !models::payItemList->hasItem(offer.id);
    bool givesBack = offer.returnNum > 0 && models::consumenGiftInfo->backGold;
    set("txtmoney", offer.money, texts("PayItem.text1"));
    set("txtbuy", offer.name);
    set("txtgift", giftText(offer, firstTime));
    picture("icon", paths::getDisplayItemPath(offer.pic, "icon.jpg"));
    show("iconV", firstTime || givesBack || offer.monthCardType > 0);
    if (givesBack) picture("iconV", paths::getUISource("outPic/backGold.png"));
    onTap("offerArea", [&offer] { payHandler(offer); });
  }

 private:
  static std::string giftText(const PayTemplateInfo& offer, bool firstTime) {
    int daysLeft = models::welfareInfo->monthCard.daysLeft;
    if (offer.monthCardType > 0 && daysLeft > 0) return texts("PayItem.text2") + std::to_string(daysLeft) + texts("common.btnlabel6");
    size_t which = firstTime && offer.monthCardType == 0 ? 1 : 0;
    return which < offer.describe.size() ? offer.describe[which] : "";
  }
};

}  // namespace

PayPanel::PayPanel()
    : PopUp("PayPanel"),
      badge_(put<VipIconView>("vipIconLayer")),
      lines_(at<ListView>("vipsList"), [this](int64_t first) { return offerLine(static_cast<size_t>(first)); }) {
  set("titleLabel", texts("CombinedActive1.text6"));
  closeWithScene();
  selfInfo().addEventListener(GlobalEventType::playerInfo_vip, &PayPanel::vipUpdateHandler, this);
  selfInfo().moneyInfo.addEventListener(GlobalEventType::playerInfo_money, &PayPanel::vipUpdateHandler, this);
  models::welfareInfo->addEventListener(GlobalEventType::playerInfo_monthInfo, &PayPanel::showOffers, this);
  showDaily([this] {
    bool givesBack = models::consumenGiftInfo->backGold;
    if (std::exchange(givesBack_, givesBack) != givesBack) showOffers();
  });
  vipUpdateHandler();
}

void PayPanel::showOffers() {
  offers_ = allTemplates::payTemplateList->getPayList();
  std::erase_if(offers_, [](auto* offer) { return offer->monthCardType == PayTemplateInfo::HIDDEN_CARD; });
  std::vector<int64_t> firstOfLines;
  for (size_t first = 0; first < offers_.size(); first += OFFERS_A_LINE) firstOfLines.push_back(static_cast<int64_t>(first));
  lines_.show({});
  lines_.show(firstOfLines);
}

Ref<Widget> PayPanel::offerLine(size_t first) const {
  auto line = make<Layout>();
  line->size(OFFER_STEP * OFFERS_A_LINE, OFFER_HEIGHT);
  for (size_t column = 0; column < OFFERS_A_LINE && first + column < offers_.size(); ++column) {
    auto item = make<PayItem>(*offers_[first + column]);
    item->x(OFFER_STEP * static_cast<float>(column));
    line->add(*item);
  }
  return line;
}

void PayPanel::vipUpdateHandler() {
  badge_.setLevel(selfInfo().vipLevel);
  showVipProgress(*this, allTemplates::vipTemplateList->getTemplate(selfInfo().vipLevel + 1));
}
