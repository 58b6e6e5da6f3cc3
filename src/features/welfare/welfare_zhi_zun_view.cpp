/*
 * Sells the month card and hands out its daily reward, showing either the buy button or the claim
 * button. Both buttons send requests and change no card state themselves. The new state arrives
 * with playerInfo_monthInfo, and initView() redraws from it.
 */
#include "features/welfare/welfare_zhi_zun_view.h"

#include "core/events/recharge.h"
#include "core/notice.h"
#include "core/words.h"
#include "data/model/goods/purse.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/welfare/welfare_info.h"
#include "ui/kit/rewards/claim.h"
#include "ui/kit/text/captions.h"
#include "ui/kit/windows/alert.h"

WelfareZhiZunView::WelfareZhiZunView() : View("WelfareZhiZunView") {
  setCaptions(*this, {{"buyBtn", "WelfareZhiZunView.text4"}, {"getBtn", "WelfareZhiZunView.text5"}});
  showArt("Bg", "outPic/welfareZhiZunBg.png");
  onTap("buyBtn", [this] { askToBuy(); });
  onTap("getBtn", [this] { claim(); });
  models::welfareInfo->addEventListener(GlobalEventType::playerInfo_monthInfo, &WelfareZhiZunView::initView, this);
  initView();
}

void WelfareZhiZunView::initView() {
  int state = models::welfareInfo->monthCard.state;
  // The state alone cannot trigger the tip, because it is also takenToday when the page is opened
  // again later that day. The flag limits the tip to a claim made from this view.
  if (isAwaitingReward_ && state == MonthCard::takenToday) notice().showTip(texts("WelfareZhiZunView.text2", MonthCard::DAILY_REWARD));
  isAwaitingReward_ = false;
  showClaim(*this, "getBtn", "", state == MonthCard::ready ? Claim::ready : Claim::leads);
  show("getBtn", state != MonthCard::notBought);
  show("buyBtn", state == MonthCard::notBought);
}

void WelfareZhiZunView::askToBuy() {
  Alert::ask(*this, {.text = texts("WelfareZhiZunView.text3", MonthCard::PRICE, MonthCard::PRICE), .onOk = [] {
                       // The gold is checked on confirmation, since the balance may change while
                       // the question is open.
                       if (purse::has({PayType::GOLD, MonthCard::PRICE})) WelfareMessageSender::buyMothCard();
                       else notice().showTip(texts(Synonym::notEnoughDiamonds));
                     }});
}

void WelfareZhiZunView::claim() {
  if (models::welfareInfo->monthCard.state != MonthCard::ready) return notice().showTip(texts("WelfareZhiZunView.text1"));
  isAwaitingReward_ = true;
  WelfareMessageSender::getMonthCardAward(MonthCard::KIND);
}
