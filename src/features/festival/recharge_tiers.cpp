/*
 * Draws a page of payment tiers on which the player pays for a tier and later claims its gold.
 * DoubleElevenSix creates the tier views from the template table, then redraws them when
 * models::doubleElevenInfo reports a change and when the countdown to midnight calls back. The
 * tier views store no payment state, so a payment or claim becomes visible through the model's
 * event. The page works out the festival day once per redraw and passes it down, so its tiers
 * agree on it.
 */
#include "features/festival/recharge_tiers.h"

#include <algorithm>

#include "core/events/festival.h"
#include "core/global_data.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/server_clock.h"
#include "data/static/goods/category_type.h"
#include "data/static/welfare/pay_template.h"
#include "features/festival/double_eleven_info.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/rewards/claim.h"
#include "ui/kit/text/captions.h"
#include "ui/kit/windows/alert.h"
#include "ui/rules/payment.h"

RechargeTierView::RechargeTierView(const DoubleElevenSixTemplateInfo& tier) : View("DoubleElevenSixItem"), tier_(tier) {
  setCaptions(
      *this,
      {{"payCaption", "DoubleElevenSix.text1"}, {"giftCaption", "DoubleElevenSix.text2"}, {"returnCaption", "DoubleElevenSix.text3"}});
  set("tierLabel", texts("DoubleElevenSix.text9", tier.condition, tier.wholeReturn(), std::to_string(tier.returnPercent()) + "%"));
  showReward(*this, "payCell", {CategoryType::goldItem, tier.condition});
  // front() needs a non-empty list, so a tier without gifts leaves this cell unfilled. Of several
  // gifts, the first is shown.
  if (Rewards gifts = tier.firstDayAward; !gifts.empty()) showReward(*this, "giftCell", gifts.front());
  showReward(*this, "returnCell", {CategoryType::goldItem, tier.goldCount});
  onTap("payBtn", [this] { askToPay(); });
  onTap("claimBtn", [this] { claim(); });
}

// The two buttons share one role: before the payment payBtn is visible, afterwards claimBtn. The
// day decides whether payBtn can be used, and canClaim decides between the two captions of
// claimBtn. On day 2 an unpaid tier therefore shows a disabled button with the text for a finished
// event.
void RechargeTierView::update(bool isFirstDay) {
  bool hasRecharged = models::doubleElevenInfo->isRecharge(tier_.id);
  bool canClaim = models::doubleElevenInfo->canClaim(tier_.id);
  set("payBtn", isFirstDay ? texts("DoubleElevenSix.text10", tier_.condition) : texts(Word::eventOver));
  showUsable("payBtn", isFirstDay);
  show("payBtn", !hasRecharged);
  set("claimBtn", texts(canClaim ? Word::claim : Word::claimed));
  showClaim(*this, "claimBtn", "", canClaim ? Claim::ready : Claim::notYet);
  show("claimBtn", hasRecharged);
}

void RechargeTierView::askToPay() {
  if (!globalData.isPay) return notice().showTip(texts(Word::rechargeClosed));
  // Copies the id instead of capturing the view, so the answer to the alert does not depend on
  // this object. The offer is looked up when the player agrees, and without a matching row nothing
  // happens.
  auto pay = [payId = tier_.payId] {
    if (auto* offer = allTemplates::payTemplateList->getTemplate(payId)) payHandler(*offer);
  };
  Alert::ask(*this,
             {.text = texts("DoubleElevenSix.text8", tier_.condition, tier_.goldCount, tier_.wholeReturn(), tier_.condition), .onOk = pay});
}

void RechargeTierView::claim() const {
  // Asks the model again at the tap, because the button shows the state of the last update().
  if (models::doubleElevenInfo->canClaim(tier_.id)) CommonMessageAdder::sendDouble12GetAward(tier_.id);
}

DoubleElevenSix::DoubleElevenSix() : View("DoubleElevenSix") {
  constexpr size_t TIER_COUNT = 3;
  setCaptions(*this,
              {{"todayLabel", "DoubleElevenSix.text5"}, {"ruleLabel1", "DoubleElevenSix.text6"}, {"ruleLabel2", "DoubleElevenSix.text7"}});
  auto rows = allTemplates::doubleElevenSixTemplateList->getTemplateList(globalData.agentId);
  // The layout names its places tier1 to tier3. A shorter table fills just the first of them, and
  // rows beyond the third are ignored.
  for (size_t i = 0; i < std::min(TIER_COUNT, rows.size()); ++i)
    tiers_.push_back(&put<RechargeTierView>(formatText("tier%s", i + 1), *rows[i]));
  models::doubleElevenInfo->addEventListener(GlobalEventType::doubleElevenViewSix_infoUpdate, &DoubleElevenSix::updateView, this);
  updateView();
}

void DoubleElevenSix::updateView() {
  bool isFirstDay = festivalDay() == 1;
  // Passing this method as the callback starts the next countdown as well, so a page left open
  // changes over from day 1 to day 2.
  timeLeft_.showAndStart(secondsToMidnight(), [this] { updateView(); });
  set("statusLabel", texts(isFirstDay ? "DoubleElevenSix.text4" : "DoubleElevenSix.text11"));
  for (auto label : {"todayLabel", "timeLabel"}) show(label, isFirstDay);
  for (auto* tier : tiers_) tier->update(isFirstDay);
}
