/*
 * Offers experience for gold and keeps the price in step with the server's offer. requestOffer()
 * withdraws the price and asks for an offer; the answer reaches expUpdate() through the model,
 * which works out a new price, and showPrice() draws it. An empty numGold_ means that no purchase
 * is possible, and askToBuy() relies on this.
 */
#include "features/welfare/welfare_exp_view.h"

#include "core/events/daily.h"
#include "core/events/player.h"
#include "core/events/welfare.h"
#include "core/notice.h"
#include "core/words.h"
#include "data/model/activities/activity_info.h"
#include "data/model/goods/purse.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/welfare/welfare_info.h"
#include "data/static/hero/experience_template.h"
#include "data/static/welfare/welfare_template.h"
#include "ui/kit/rewards/claim.h"
#include "ui/kit/text/captions.h"
#include "ui/kit/windows/alert.h"
#include "ui/kit/windows/no_alert_utils.h"

namespace {
bool isExperienceDoubled() { return models::activityInfo->isDoubled(DoubleWelfare::expPurchase); }
}  // namespace

WelfareExpView::WelfareExpView() : View("WelfareExpView") {
  setCaptions(*this, {{"content1", "WelfareExpView.text3"},
                      {"content2", "WelfareExpView.text4"},
                      {"content3", "WelfareExpView.text5"},
                      {"content4", "WelfareExpView.text6"},
                      {"exchangeBtn", Word::exchange}});
  showArt("bgImg", "outPic/welfare_ExpBg.png");
  showArt("doubleExp", "outPic/ui_doubleExp.png");
  onTap("exchangeBtn", [this] { askToBuy(); });
  models::welfareInfo->addEventListener(GlobalEventType::playerInfo_expBuyUpdate, &WelfareExpView::expUpdate, this);
  // Doubling changes the price, so a new offer is requested when it starts or ends.
  models::activityInfo->addEventListener(GlobalEventType::doubleWelfareShow, &WelfareExpView::requestOffer, this);
  // The next level needs more experience.
  selfInfo().addEventListener(GlobalEventType::playerInfo_level, &WelfareExpView::requestOffer, this);
  requestOffer();
}

void WelfareExpView::requestOffer() {
  // The old price is dropped before the request, so nothing can be bought at it while the answer
  // is on its way.
  numGold_.reset();
  showPrice();
  CommonMessageAdder::sendExpInfo();
}

void WelfareExpView::expUpdate() {
  auto& offer = models::welfareInfo->expOffer;
  // No row for the next level means that the player has reached the last one; a different text is
  // shown and no price is set.
  auto* next = allTemplates::experienceTemplateList->getTemplate(selfInfo().level + 1);
  set("levelLabel", offer.worldLevel, texts(Word::level));
  set("expLabel", offer.addExp);
  set("content5", next ? texts("WelfareExpView.text9", experienceTenths(offer.addExp, next->exp)) : texts("WelfareExpView.text2"));
  numGold_.reset();
  // The price depends on the offered experience, the need of the next level and the doubling. With
  // any other isCan, numGold_ stays empty and the button is not ready.
  if (next && offer.isCan == 0) numGold_ = experiencePrice(offer.addExp, next->exp, isExperienceDoubled());
  showPrice();
}

void WelfareExpView::showPrice() {
  show("doubleExp", isExperienceDoubled());
  show("price", numGold_.has_value());
  set("numLabel", numGold_.value_or(0));
  showClaim(*this, "exchangeBtn", "", numGold_ ? Claim::ready : Claim::notYet);
}

void WelfareExpView::askToBuy() {
  if (!numGold_) return;
  if (!purse::has({PayType::GOLD, *numGold_})) return notice().showTip(texts(Word::notEnoughDiamonds));
  // The price may change while the alert is open, so the agreed one is captured by value. If 50
  // was agreed and the price is now 60, the player is asked again; if it is now empty, askToBuy()
  // just returns.
  Alert::ask(
      *this,
      {.text = texts("WelfareExpView.text8", *numGold_), .noAlertKey = NoAlertUtils::EXP_BUY, .onOk = [this, agreedPrice = numGold_] {
         if (numGold_ == agreedPrice) CommonMessageAdder::sendExpBuy();
         else askToBuy();
       }});
}
