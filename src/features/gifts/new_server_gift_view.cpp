/*
 * Shows up to three packs for buying gold on a new server, one at a time. Choosing a pack fills in
 * its rewards, figure and progress; later updates from the model redraw only the button and
 * progress, since the pack itself does not change. The same button claims the pack or leads to the
 * recharge window, depending on the gold bought. The window closes itself when the gift ends.
 */
#include "features/gifts/new_server_gift_view.h"

#include <algorithm>

#include "core/events/gifts.h"
#include "core/global_data.h"
#include "core/words.h"
#include "data/model/server_clock.h"
#include "data/model/welfare/consumen_gift_info.h"
#include "data/static/welfare/welfare_template.h"
#include "engine/scene/label.h"
#include "ui/kit/companions/companion_figure.h"
#include "ui/kit/controls/place.h"
#include "ui/kit/prices/price_view.h"
#include "ui/kit/rewards/claim.h"
#include "ui/kit/rewards/showcase.h"
#include "ui/kit/text/captions.h"

namespace {
constexpr int MAX_PACKS = 3, CELLS_PER_PACK = 4;
}  // namespace

NewServerGiftView::NewServerGiftView()
    : PopUp("newServerGiftView", "close_btn"),
      packs_(allTemplates::newServerGiftTemplateList->getTemplateList()),
      timeLeft_(at<Label>("time_label")) {
  setCaptions(*this, {{"Label_890424", "NewServerGiftView.text1"},
                      {"Label_890424_Copy0", "NewServerGiftViwe.text4"},
                      {"Label_890424_Copy1", "NewServerGiftViwe.text5"}});
  showArt("bg_img", "outPic/ui_NSGbg.jpg");
  showRays(at<Widget>("effect"));
  onTap("pay_btn", [this] { claimOrRecharge(); });
  models::consumenGiftInfo->addEventListener(GlobalEventType::scene_show_newServerGiftIcon, &NewServerGiftView::newServerGiftUpdate, this);
  addTabs();
  startCountDown();
  show("pay_btn", !packs_.empty());
  // Opens on the last pack offered: with two packs, on number 2. Without packs the number is 0,
  // which stands for no pack; newServerGiftUpdate() checks for it before touching the selection.
  setSelectView(std::min(static_cast<int>(packs_.size()), MAX_PACKS));
}

void NewServerGiftView::addTabs() {
  for (int number = 1; number <= MAX_PACKS; ++number) {
    std::string tab = formatText("tab_btn%s", number);
    bool isOffered = number <= std::ssize(packs_);
    show(tab, isOffered);
    if (isOffered) set(tab, texts(Synonym::diamondAmount, packs_[number - 1]->yuanbao));
    // The number is captured by value, because the loop variable is gone when the player taps.
    onTap(tab, [this, number] { setSelectView(number); });
  }
}

void NewServerGiftView::startCountDown() {
  int64_t secondsLeft = secondsUntil(globalData.openTime + NewServerGiftTemplateList::DAYS * SECONDS_PER_DAY);
  // After the last day there is nothing to count, so the countdown is not started.
  if (secondsLeft > 0) timeLeft_.showAndStart(secondsLeft);
}

void NewServerGiftView::setSelectView(int number) {
  // Tapping the selected tab again changes nothing and does not rebuild the figure.
  if (selected_ == number) return;
  selected_ = number;
  for (int tab = 1; tab <= MAX_PACKS; ++tab) {
    showFrame(formatText("tab_btn%s", tab), tab == number ? "btn/ui_tabBtn2_2.png" : "btn/ui_tabBtn2_1.png");
    showColour(formatText("tab_btn%s/btnLabel", tab), tab == number ? palette::ink : palette::ivory);
  }
  set("contoursCount_label", selectedPack().appearances_count);
  set("fightCount_label", "+", selectedPack().fightCount);
  fillCells(*this, "goodsItem", CELLS_PER_PACK, selectedPack().award_list);
  showFigure();
  updateChargeBtn();
}

void NewServerGiftView::showFigure() {
  // The previous pack's figure is cleared first, so that a pack without a figure leaves the area
  // empty.
  clearArea(at<Widget>("figure"));
  if (selectedPack().huaxingType < CompanionKind::pet || selectedPack().huaxingType > CompanionKind::wing) return;
  put<CompanionFigure>("figure", selectedPack().huaxingType, selectedPack().huaxingId).position(selectedPack().point);
}

void NewServerGiftView::updateChargeBtn() {
  constexpr float MIN_PERCENT = 5;
  int64_t goldBought = models::consumenGiftInfo->chargeNum;
  int64_t missing = std::max<int64_t>(0, selectedPack().yuanbao - goldBought);
  // With 250 bought of 1000, 750 are missing and the bar stands at 25%. A reached pack is set to
  // 100 directly, which keeps 1500 of 1000 from giving 150% and avoids dividing by a price of 0.
  float percent = missing == 0 ? 100 : 100.f * static_cast<float>(goldBought) / static_cast<float>(selectedPack().yuanbao);
  // A small minimum keeps the bar visible: 1% is drawn as 5%.
  showPercent("progressBar_Copy0", std::max(MIN_PERCENT, percent));
  set("diamondCount_label", missing);
  set("pay_btn", texts(missing == 0 ? Word::claim : "ZhuanXiangWelfarePanel.text7"));
  Claim claim = missing == 0 ? Claim::ready : Claim::leads;
  // Comes last, because a taken pack also has nothing missing and would otherwise appear ready to
  // claim.
  if (models::consumenGiftInfo->hasGotList.contains(selected_)) claim = Claim::taken;
  showClaim(*this, "pay_btn", "takenMark", claim);
}

void NewServerGiftView::newServerGiftUpdate() {
  if (!models::consumenGiftInfo->newServerGift) dispose();
  else if (selected_ > 0) updateChargeBtn();
}

void NewServerGiftView::claimOrRecharge() {
  // Uses the same condition as missing == 0 in updateChargeBtn(), so the tap does what the caption
  // says. The two must change together.
  if (models::consumenGiftInfo->chargeNum >= selectedPack().yuanbao) return CommonMessageAdder::getNewServerGift(selected_);
  dispose();
  openRecharge();
}
