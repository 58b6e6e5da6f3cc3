#include "features/wheels/online_rewards_panel.h"

#include <algorithm>

#include "core/events/welfare.h"
#include "core/notice.h"
#include "core/paths.h"
#include "data/model/system_date_info.h"
#include "data/static/welfare/wheel_template.h"
#include "engine/scene/action.h"
#include "engine/scene/label.h"
#include "features/wheels/online_rewards_info.h"
#include "features/wheels/paid_draw.h"
#include "ui/kit/controls/usable.h"
#include "ui/kit/shared/claim.h"
#include "ui/kit/text/captions.h"
#include "ui/kit/windows/no_alert_utils.h"

namespace {
constexpr double AT_PRIZE = 2;  // seconds for which the arrow rests at the prize, before the prizes of the next draw are shown

// The number of the next draw. If no draw is left, the number of all draws + 1.
int nextOnlineDraw() {
  auto* draw = models::onlineRewardsInfo->nextDraw();
  return draw ? draw->id : allTemplates::onlineRewardsTemplateList->maxCount() + 1;
}

bool hasFreeDraws() { return nextOnlineDraw() <= allTemplates::onlineRewardsTemplateList->freeCount(); }

}  // namespace

OnlineRewardsPanel::OnlineRewardsPanel()
    : BasePanel("onlineRewardsPanel"),
      spin_(at<Widget>("arrowIcon"), {.lead = 1}, {OnlineRewardsMessageSender::sendGetAward, [this] { landed(); }}),
      wait_(at<Label>("countdownLabel")) {
  setCaptions(*this, {{"Label_729239", "OnlineRewardsPanel.text3"},
                      {"Label_729240", "OnlineRewardsPanel.text4"},
                      {"Label_729269", "OnlineRewardsPanel.text5"},
                      {"Label_729241", "OnlineRewardsPanel.text6"},
                      {"Label_729242", "OnlineRewardsPanel.text7"},
                      {"explainLabel_copy", "OnlineRewardsPanel.text8"}});
  set("explainLabel", descriptions("10022"));
  picture("bg", paths::getUISource("outPic/zhuanpanBg.png"));
  onTap("btn1", [this] { drawFree(); });
  onTap("btn2", [this] { drawPaid(); });
  models::onlineRewardsInfo->addEventListener(GlobalEventType::onlineRewards_pick, &Spin::pickReturn, &spin_);
  models::onlineRewardsInfo->addEventListener(GlobalEventType::onlineRewards_timeChange, &OnlineRewardsPanel::initView, this);
  initView();
}

void OnlineRewardsPanel::dispose() {
  spin_.abandon();
  BasePanel::dispose();
}

void OnlineRewardsPanel::initView() {
  if (spin_.running()) return;  // the arrow must stop among the prizes of the current draw
  showPrizes();
  showNextDraw();
}

void OnlineRewardsPanel::landed() {
  run(sequence(delay(AT_PRIZE), call([this] { initView(); })));
  showNextDraw();
}

void OnlineRewardsPanel::showPrizes() {
  auto& draws = *allTemplates::onlineRewardsTemplateList;
  auto* shown = draws.getTemplate(std::min(nextOnlineDraw(), draws.maxCount()));
  fillCells(*this, "cell", WHEEL_CELLS, shown ? Rewards(shown->prizes()) : Rewards());
}

void OnlineRewardsPanel::showNextDraw() {
  auto& draws = *allTemplates::onlineRewardsTemplateList;
  int next = nextOnlineDraw();
  auto* paid = draws.getTemplate(std::min(std::max(next, draws.freeCount() + 1), draws.maxCount()));
  for (auto* label : {"costLabel", "priceLabel"}) set(label, paid ? paid->fee : 0);
  showCounts(next);
  showButtons();
  updateTime();
}

void OnlineRewardsPanel::showCounts(int next) {
  auto& draws = *allTemplates::onlineRewardsTemplateList;
  int free = draws.freeCount(), paid = draws.maxCount() - free;
  int freeLeft = std::max(0, free - next + 1), paidLeft = std::min(paid, draws.maxCount() - next + 1);
  auto unlocked = std::ranges::count_if(draws.getTemplates(), [&](auto& draw) {
    return draw.id >= next && draw.id <= free && draw.time <= models::onlineRewardsInfo->getOnlineTime();
  });
  set("residueDegreeLabel1", freeLeft, "/", free);
  set("residueDegreeLabel2", paidLeft, "/", paid);
  set("canUseLabel", freeLeft > 0 ? unlocked : paidLeft);
}

void OnlineRewardsPanel::showButtons() {
  bool ripe = models::onlineRewardsInfo->secondsUntilNext() == 0;
  showClaim(*this, "btn1", "", !hasFreeDraws() ? Claim::notYet : ripe ? Claim::ready : Claim::leads);
  at<Button>("btn2").touchable(true);
  lookUsable(at<Button>("btn2"), !hasFreeDraws());
}

void OnlineRewardsPanel::updateTime() {
  int64_t wait = models::onlineRewardsInfo->secondsUntilNext();
  set("countdownLabel", models::systemDateInfo->secondsToDateString8(wait));
  if (wait == 0) return wait_.stop();
  wait_.start(static_cast<double>(wait), [this] { initView(); });
}

void OnlineRewardsPanel::drawFree() {
  if (models::onlineRewardsInfo->secondsUntilNext() > 0) notice().tip(texts("OnlineRewardsPanel.text1"));
  else startZhuan();
}

void OnlineRewardsPanel::drawPaid() {
  if (hasFreeDraws()) return notice().tip(texts("OnlineRewardsPanel.text10"));
  auto* next = models::onlineRewardsInfo->nextDraw();
  int fee = next ? next->fee : 0;
  PaidDraw draw{.usedUp = next ? "" : "OnlineRewardsPanel.text2",
                .price = fee,
                .question = texts("OnlineRewardsPanel.text9", fee),
                .noAlertKey = NoAlertUtils::ONLINE_DRAW,
                .risesDaily = true};
  askForDraw(*this, draw, [this] { startZhuan(); });
}

void OnlineRewardsPanel::startZhuan() {
  showPrizes();  // the prizes of the previous draw may still be shown
  models::onlineRewardsInfo->draw();
  spin_.start();
  showCounts(std::min(nextOnlineDraw(), allTemplates::onlineRewardsTemplateList->maxCount()) + 1);
  for (auto* button : {"btn1", "btn2"}) at<Widget>(button).touchable(false);
}
