#include "features/bonds/send_present_panel.h"

#include "core/global_manager.h"
#include "core/markup.h"
#include "core/paths.h"
#include "core/texts.h"
#include "data/model/goods/purse.h"
#include "data/model/people/marry_info.h"
#include "data/model/welfare/consumen_gift_info.h"
#include "data/static/goods/goods_template.h"
#include "data/static/goods/shop_template.h"
#include "protocol/paid_request.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/shared/price_view.h"
#include "ui/kit/windows/alert.h"
#include "ui/tips/tips_manager.h"

SendPresentPanel::SendPresentPanel(const PresentKind& kind, std::optional<int64_t> receiver) : PopUp(kind.sendLayout), kind_(kind) {
  picture("bg", paths::getUISource(kind.background));
  set("nameLabel", texts("OathApplyPanel.text6"));
  if (auto known = models::friendList->getPlayer(receiver.value_or(kind.romantic ? models::marryInfo->marryId : 0))) address(*known->info);
  for (size_t index = 0; index < kind.goods.size(); ++index) showOffer(index);
  showDaily([this] { showPrices(); });
  select(1);
  set("goBtn", texts("SendFlowerPanel.text1"));
  onTap("goBtn", [this] { send(); });
  onTap("dropDownImg", [this] { MarryFriendView::ask(*this, onlineFriends_, "ChaosPanel.text11", [this](auto& one) { address(one); }); });
}

bool SendPresentPanel::onSale() const { return kind_.romantic && models::consumenGiftInfo->flowerIsShow; }

std::optional<Price> SendPresentPanel::priceOf(size_t index) const {
  auto* offer = allTemplates::shopTemplateList->getTemplateByGoodsTemplateId(ShopType::SHOP_FORGE, kind_.goods[index]);
  if (!offer) return {};
  bool reduced = onSale() && index + 1 == kind_.goods.size() && offer->payType == PayType::GOLD;
  return Price{offer->payType, reduced ? PresentGoods::BEST_FLOWER_ON_SALE : offer->price};
}

void SendPresentPanel::showOffer(size_t index) {
  auto* goods = allTemplates::goodsTemplateList->getTemplate(kind_.goods[index]);
  if (!goods || !priceOf(index)) return;
  auto& cell = put<BaseGrid>(filled("cell%s", index + 1));
  cell.setGoodsTempInfo(goods);
  cell.setClickHandler([this, index, goods] {
    select(index);
    globalManager.tipsManager->showGoodsTemplate(*goods);
  });
  onTap(filled("offer%s", index + 1), [this, index] { select(index); });
  showGoodsName(at<Label>(filled("goodsLabel%s", index + 1)), *goods);
}

void SendPresentPanel::showPrices() {
  show("discountIcon", onSale());
  for (size_t index = 0; index < kind_.goods.size(); ++index)
    if (auto price = priceOf(index)) showPrice(*this, filled("price%s", index + 1), *price, {.align = Align::Centre, .inFull = true});
}

void SendPresentPanel::select(size_t index) {
  selected_ = index;
  for (size_t each = 0; each < kind_.goods.size(); ++each) show(filled("selectIcon%s", each + 1), each == index);
}

void SendPresentPanel::address(const BasePlayerInfo& receiver) {
  userId_ = receiver.userId;
  set("nameLabel", receiver.nick);
}

void SendPresentPanel::send() {
  if (userId_ == 0) return notice().tip(texts("OathApplyPanel.text6"));
  if (!models::friendList->isOnline(userId_)) return notice().tip(texts("MarryApplyPanel.text4"));
  auto give = [this] {
    // The friend may have gone offline while the question was open.
    if (!models::friendList->isOnline(userId_)) return notice().tip(texts("MarryApplyPanel.text4"));
    if (sendPaid(kind_.request, PresentRequest{userId_, kind_.goods[selected_]})) notice().tip(texts(kind_.sentKey));
  };
  auto receiver = escapeMarkup(at<Label>("nameLabel").text());
  auto price = priceOf(selected_);
  if (!price || (price->payType != PayType::GOLD && price->payType != PayType::BINGDGOLD)) return;
  if (!purse::check(*price)) return;
  auto question = texts(price->payType == PayType::GOLD ? kind_.askGoldKey : kind_.askBoundGoldKey, price->amount, receiver);
  Alert::ask(*this, {.text = question, .noAlertKey = kind_.noAlertKey, .price = *price, .onOk = give});
}
