/*
 * Takes a draw from the tap to the prize. The free button checks the waiting time and the paid one
 * goes through askForDraw(), and both end in startZhuan(), which requests the prize and starts the
 * arrow. The model's onlineRewards_pick event goes straight to spin_, and onSpinEnd() then moves
 * the panel on to the next draw. Model changes during a spin are not drawn at once, because
 * initView() returns while the arrow is running.
 */
#include "features/wheels/online_rewards_panel.h"

#include <algorithm>

#include "core/events/wheels.h"
#include "core/notice.h"
#include "data/model/system_date_info.h"
#include "data/static/welfare/wheel_template.h"
#include "engine/scene/action.h"
#include "engine/scene/label.h"
#include "features/wheels/online_rewards_info.h"
#include "features/wheels/paid_draw.h"
#include "ui/kit/controls/usable.h"
#include "ui/kit/rewards/claim.h"
#include "ui/kit/text/captions.h"
#include "ui/kit/windows/no_alert_utils.h"

namespace {
constexpr double PRIZE_SHOWN_SECONDS = 2;  // then the prizes of the next draw are shown

// The number of the next draw. If no draw is left, the number of all draws + 1.
int nextOnlineDrawId() {
  auto* draw = models::onlineRewardsInfo->findNextDraw();
  return draw ? draw->id : allTemplates::onlineRewardsTemplateList->maxCount() + 1;
}

// Relies on the free draws being numbered first, from 1 to freeCount(). Until the server has sent
// a number this is false, because the next id is then maxCount() + 1.
bool hasFreeDraws() { return nextOnlineDrawId() <= allTemplates::onlineRewardsTemplateList->freeCount(); }

}  // namespace

OnlineRewardsPanel::OnlineRewardsPanel()
    : BasePanel("onlineRewardsPanel"),
      spin_(*this, at<Widget>("arrowIcon"), {.leadSectors = 1}, {OnlineRewardsMessageSender::sendGetAward, [this] { onSpinEnd(); }}),
      nextDrawTimer_(at<Label>("countdownLabel")) {
  setCaptions(*this, {{"Label_729239", "OnlineRewardsPanel.text3"},
                      {"Label_729240", "OnlineRewardsPanel.text4"},
                      {"Label_729269", "OnlineRewardsPanel.text5"},
                      {"Label_729241", "OnlineRewardsPanel.text6"},
                      {"Label_729242", "OnlineRewardsPanel.text7"},
                      {"explainLabel_copy", "OnlineRewardsPanel.text8"}});
  set("explainLabel", descriptions("10022"));
  showArt("bg", "outPic/zhuanpanBg.png");
  onTap("btn1", [this] { checkAndDrawFree(); });
  onTap("btn2", [this] { askForPaidDraw(); });
  models::onlineRewardsInfo->addEventListener(GlobalEventType::onlineRewards_pick, &Spin::pickReturn, &spin_);
  models::onlineRewardsInfo->addEventListener(GlobalEventType::onlineRewards_timeChange, &OnlineRewardsPanel::initView, this);
  initView();
}

void OnlineRewardsPanel::initView() {
  if (spin_.isRunning()) return;  // the arrow must stop among the prizes of the current draw
  showPrizes();
  showNextDraw();
}

void OnlineRewardsPanel::onSpinEnd() {
  // The prizes stay for a moment so that the player can see what was won, while counts and buttons
  // are renewed at once. If the next spin starts within the two seconds, startZhuan() has already
  // changed the prizes and the delayed initView() does nothing.
  run(sequence(delay(PRIZE_SHOWN_SECONDS), call([this] { initView(); })));
  showNextDraw();
}

void OnlineRewardsPanel::showPrizes() {
  auto& draws = *allTemplates::onlineRewardsTemplateList;
  // After the last draw the next id is maxCount() + 1, and the limit keeps the prizes of the last
  // draw on the wheel.
  auto* shownDraw = draws.getTemplate(std::min(nextOnlineDrawId(), draws.maxCount()));
  fillCells(*this, "cell", WHEEL_CELLS, shownDraw ? Rewards(shownDraw->prizes()) : Rewards());
}

void OnlineRewardsPanel::showNextDraw() {
  auto& draws = *allTemplates::onlineRewardsTemplateList;
  int next = nextOnlineDrawId();
  // Finds the draw whose price is shown. With 5 free and 3 paid draws, next = 2 gives draw 6, the
  // first paid one; 7 stays 7; and 9, when none is left, gives 8.
  auto* paid = draws.getTemplate(std::min(std::max(next, draws.freeCount() + 1), draws.maxCount()));
  for (auto* label : {"costLabel", "priceLabel"}) set(label, paid ? paid->fee : 0);
  showCounts(next);
  showButtons();
  updateTime();
}

void OnlineRewardsPanel::showCounts(int next) {
  auto& draws = *allTemplates::onlineRewardsTemplateList;
  int freeCount = draws.freeCount();
  int paidCount = draws.maxCount() - freeCount;
  // With 5 free and 3 paid draws, next = 3 leaves 3 free and min(3, 6) = 3 paid. For next = 7 the
  // free count would be -1 and is held at 0, and 2 paid draws are left.
  int freeLeft = std::max(0, freeCount - next + 1);
  int paidLeft = std::min(paidCount, draws.maxCount() - next + 1);
  // Counts all remaining free draws whose time has been reached, not just the next one, since
  // several can pile up.
  auto unlocked = std::ranges::count_if(draws.getTemplates(), [&](auto& draw) {
    return draw.id >= next && draw.id <= freeCount && draw.time <= models::onlineRewardsInfo->getOnlineTime();
  });
  set("residueDegreeLabel1", freeLeft, "/", freeCount);
  set("residueDegreeLabel2", paidLeft, "/", paidCount);
  set("canUseLabel", freeLeft > 0 ? unlocked : paidLeft);
}

void OnlineRewardsPanel::showButtons() {
  bool isReady = models::onlineRewardsInfo->secondsUntilNext() == 0;
  if (!hasFreeDraws()) showClaim(*this, "btn1", "", Claim::notYet);
  else showClaim(*this, "btn1", "", isReady ? Claim::ready : Claim::leads);
  // Reverses the lock set by startZhuan(). While free draws are left the button is greyed, and
  // askForPaidDraw() has a tip for a tap in that state.
  at<Button>("btn2").touchable(true);
  greyUnless(at<Button>("btn2"), !hasFreeDraws());
}

void OnlineRewardsPanel::updateTime() {
  int64_t wait = models::onlineRewardsInfo->secondsUntilNext();
  set("countdownLabel", models::systemDateInfo->secondsToDateString8(wait));
  if (wait == 0) return nextDrawTimer_.stop();
  // When the time is up, initView() works out the wait afresh and so either unlocks the draw or
  // starts the timer again.
  nextDrawTimer_.start(static_cast<double>(wait), [this] { initView(); });
}

void OnlineRewardsPanel::checkAndDrawFree() {
  if (models::onlineRewardsInfo->secondsUntilNext() > 0) notice().showTip(texts("OnlineRewardsPanel.text1"));
  else startZhuan();
}

void OnlineRewardsPanel::askForPaidDraw() {
  if (hasFreeDraws()) return notice().showTip(texts("OnlineRewardsPanel.text10"));
  auto* next = models::onlineRewardsInfo->findNextDraw();
  int fee = next ? next->fee : 0;
  // Without a next draw the fee is 0, but it is never used: the key set here makes askForDraw()
  // stop with a tip before it looks at the price.
  PaidDraw draw{.noDrawLeftKey = next ? "" : "OnlineRewardsPanel.text2",
                .price = fee,
                .question = texts("OnlineRewardsPanel.text9", fee),
                .noAlertKey = NoAlertUtils::ONLINE_DRAW,
                .isPriceRising = true};
  askForDraw(*this, draw, [this] { startZhuan(); });
}

void OnlineRewardsPanel::startZhuan() {
  showPrizes();  // the prizes of the previous draw may still be shown
  // Must run while num still names this draw, because the model remembers that number to find the
  // won cell later.
  models::onlineRewardsInfo->requestPrize();
  spin_.start();
  // Counts the draw as made while the arrow still turns: with next = 3 it shows the counts for 4.
  // The limit keeps the argument at maxCount() + 1 or below, so the paid count cannot fall under
  // 0.
  showCounts(std::min(nextOnlineDrawId(), allTemplates::onlineRewardsTemplateList->maxCount()) + 1);
  // Prevents a second draw during the spin. showButtons() sets the buttons again afterwards.
  for (auto* button : {"btn1", "btn2"}) at<Widget>(button).touchable(false);
}
