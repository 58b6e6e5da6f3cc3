/*
 * Lets the player pay for a draw and shows the result as a running light. A tap leads through
 * askToDraw and the alert to startDraw, which sends the request and starts the light before the
 * result is known. The server's answer arrives as an event and is passed to lightRun_, whose
 * callbacks claim the prize and enable the button again.
 */
#include "features/promotions/combined_wheel.h"

#include "core/events/daily.h"
#include "core/events/promotions.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/goods/purse.h"
#include "data/static/activities/event_gift_template.h"
#include "features/promotions/promotion_models.h"
#include "ui/kit/prices/price_view.h"
#include "ui/kit/rewards/claim.h"
#include "ui/kit/windows/alert.h"

constexpr int WHEEL_SLOTS = CombinedActiveRecord::WHEEL_SLOTS;
constexpr Price WHEEL_PRICE{PayType::GOLD, CombinedActiveRecord::GOLD_PER_DRAW};

CombinedActive2::CombinedActive2()
    : OpenPage("CombineActive4"),
      lightRun_(*this, WHEEL_SLOTS, [this](int slotNumber) { lightSlot(slotNumber); },
                {CommonMessageAdder::sendXunBaoGet, [this] { enableStartButton(true); }}) {
  showArt("background", "outPic/zhuanpan4Bg.png");
  set("startBtn", texts("CombinedActive2.text1"));
  showPrice(*this, "price", WHEEL_PRICE, {.align = Align::Centre, .ink = palette::ivory});
  auto rows = allTemplates::combinedActiveTemplateList->getList(CombinedActiveRecord::wheel);
  if (!rows.empty()) fillCells(*this, "cell", WHEEL_SLOTS, rows.front()->awardList);
  // Slots count from 1, so 0 turns all lights off.
  lightSlot(0);
  onTap("startBtn", [this] { askToDraw(); }, Click::Silent);
  // Without a template row there are no prizes to show, and drawing stays disabled.
  enableStartButton(!rows.empty());
  models::combinedActiveInfo->addEventListener(GlobalEventType::zhuanpan_XunBao_pick, &CombinedActive2::onResult, this);
}

void CombinedActive2::askToDraw() {
  if (!purse::has(WHEEL_PRICE)) return notice().showTip(texts(Synonym::tooFewDiamonds));
  Alert::ask(*this, {.text = texts("CombinedActive2.text2"), .noAlertKey = NoAlertUtils::XUNBAO_ZHUANPAN, .onOk = [this] { startDraw(); }});
}

void CombinedActive2::startDraw() {
  // The alert is answered some time after the tap, so a run may be under way by then; a second
  // request must not go out during it.
  if (lightRun_.isRunning()) return;
  CommonMessageAdder::sendXunBaoPick();
  enableStartButton(false);
  lightRun_.start();
}

void CombinedActive2::lightSlot(int slotNumber) {
  for (int each = 1; each <= WHEEL_SLOTS; ++each) show(formatText("light%s", each), each == slotNumber);
}

void CombinedActive2::enableStartButton(bool enabled) { showUsable("startBtn", enabled); }
