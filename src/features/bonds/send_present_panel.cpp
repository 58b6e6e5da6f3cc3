/*
 * Lets the player choose one of the offered goods and a friend, then sends the goods as a paid
 * request. The constructor fills the cells and preselects a receiver and an offer; later taps
 * change userId_ and selectedIndex_, which sendPresent() reads. Labels, purse check and question
 * all take their price from findPrice(), so they agree on the discount. The request goes out only
 * from the question's onOk callback.
 */
#include "features/bonds/send_present_panel.h"

#include "core/global_manager.h"
#include "core/markup.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/goods/purse.h"
#include "data/model/people/marry_info.h"
#include "data/model/welfare/consumen_gift_info.h"
#include "data/static/goods/goods_template.h"
#include "data/static/goods/shop_template.h"
#include "protocol/paid_request.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/prices/price_view.h"
#include "ui/kit/windows/alert.h"
#include "ui/tips/tips_manager.h"

SendPresentPanel::SendPresentPanel(const PresentKind& kind, std::optional<int64_t> receiverId) : PopUp(kind.sendLayout), kind_(kind) {
  showArt("bg", kind.backgroundFile);
  set("nameLabel", texts("OathApplyPanel.text6"));
  int64_t defaultReceiverId = kind.isRomantic ? models::marryInfo->marryId : 0;
  // An id passed in wins over the default. If the friend list has no player with the resulting id,
  // userId_ stays 0 and the name label keeps its prompt, which sendPresent() repeats as a tip.
  if (auto receiver = models::friendList->getPlayer(receiverId.value_or(defaultReceiverId))) selectReceiver(*receiver->info);
  for (size_t index = 0; index < kind.templateIds.size(); ++index) showOffer(index);
  showDaily([this] { showPrices(); });
  // Indexes count from 0 but widget names from 1, so this marks selectIcon2. The kind must
  // therefore list at least two goods.
  select(1);
  set("goBtn", texts("SendFlowerPanel.text1"));
  onTap("goBtn", [this] { sendPresent(); });
  onTap("dropDownImg", [this] {
    MarryFriendView::letPlayerPick(*this, onlineFriends_, Word::noFriendOnline, [this](auto& receiver) { selectReceiver(receiver); });
  });
}

bool SendPresentPanel::isDiscounted() const { return kind_.isRomantic && models::consumenGiftInfo->flowerIsShow; }

std::optional<Price> SendPresentPanel::findPrice(size_t index) const {
  auto* offer = allTemplates::shopTemplateList->getTemplateByGoodsTemplateId(ShopType::SHOP_FORGE, kind_.templateIds[index]);
  if (!offer) return {};
  bool isBest = index + 1 == kind_.templateIds.size();
  // Only the last listed goods can be reduced, and only if they cost gold: with three ids, index 2
  // qualifies because 2 + 1 == 3. Bound-gold offers keep the shop price.
  bool isReduced = isDiscounted() && isBest && offer->payType == PayType::GOLD;
  return Price{offer->payType, isReduced ? PresentGoods::DISCOUNTED_BEST_FLOWER_PRICE : offer->price};
}

void SendPresentPanel::showOffer(size_t index) {
  auto* goods = allTemplates::goodsTemplateList->getTemplate(kind_.templateIds[index]);
  // Goods without a template or a shop offer leave their cell empty and without tap handlers.
  if (!goods || !findPrice(index)) return;
  auto& cell = put<BaseGrid>(formatText("cell%s", index + 1));
  cell.setGoodsTempInfo(goods);
  cell.setClickHandler([this, index, goods] {
    select(index);
    globalManager.tipsManager->showGoodsTemplate(*goods);
  });
  onTap(formatText("offer%s", index + 1), [this, index] { select(index); });
  showGoodsName(at<Label>(formatText("goodsLabel%s", index + 1)), *goods);
}

void SendPresentPanel::showPrices() {
  show("discountIcon", isDiscounted());
  for (size_t index = 0; index < kind_.templateIds.size(); ++index)
    if (auto price = findPrice(index)) showPrice(*this, formatText("price%s", index + 1), *price, {.align = Align::Centre});
}

void SendPresentPanel::select(size_t index) {
  selectedIndex_ = index;
  for (size_t each = 0; each < kind_.templateIds.size(); ++each) show(formatText("selectIcon%s", each + 1), each == index);
}

void SendPresentPanel::selectReceiver(const BasePlayerInfo& receiver) {
  userId_ = receiver.userId;
  set("nameLabel", receiver.nick);
}

void SendPresentPanel::sendPresent() {
  if (userId_ == 0) return notice().showTip(texts("OathApplyPanel.text6"));
  if (!models::friendList->isOnline(userId_)) return notice().showTip(texts("MarryApplyPanel.text4"));
  auto send = [this] {
    // The friend may have gone offline while the question was open.
    if (!models::friendList->isOnline(userId_)) return notice().showTip(texts("MarryApplyPanel.text4"));
    if (sendPaid(kind_.requestType, {userId_, kind_.templateIds[selectedIndex_]})) notice().showTip(texts(kind_.sentKey));
  };
  // The nick is another player's text, so its markup is escaped before it becomes part of the
  // question.
  auto receiverName = escapeMarkup(at<Label>("nameLabel").text());
  auto price = findPrice(selectedIndex_);
  // Other pay types must stop here, because the choice of question below treats everything that is
  // not GOLD as bound gold.
  if (!price || (price->payType != PayType::GOLD && price->payType != PayType::BINGDGOLD)) return;
  if (!purse::check(*price)) return;
  auto question = texts(price->payType == PayType::GOLD ? kind_.askGoldKey : kind_.askBoundGoldKey, price->amount, receiverName);
  Alert::ask(*this, {.text = question, .noAlertKey = kind_.noAlertKey, .price = *price, .onOk = send});
}
