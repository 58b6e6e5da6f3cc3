/*
 * Lets the player choose how many sweeps of a mission to request, and pay gold to finish a running
 * one at once. In the first panel, the number field writes the amount to sweepCount_ through its
 * callback, and the button sends it with both ids. The second compares endTime_ with the clock on
 * its ticks, and closes when that time has passed or the payment is confirmed.
 */
#include "hud/copies/timed_sweep_panels.h"

#include "core/global_manager.h"
#include "core/notice.h"
#include "core/paths.h"
#include "core/split.h"
#include "core/texts.h"
#include "core/ticks.h"
#include "data/model/copies/copy_info.h"
#include "data/model/goods/purse.h"
#include "data/model/server_clock.h"
#include "data/static/copies/copy_template.h"
#include "data/static/world/monster_template.h"
#include "engine/base/divide.h"
#include "hud/copies/number_view.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/windows/alert.h"
#include "ui/tips/tips_manager.h"

SceneCopySweepPanel::SceneCopySweepPanel(int copyId, int missionId, const Rewards& rewards, int maxCount)
    : PopUp("copyRaidsView1"), copyId_(copyId), missionId_(missionId) {
  constexpr size_t CELLS = 3;
  // Clamped because the count can exceed maxCount: 3 allowed and 5 counted give 0 instead of -2,
  // which would also become the upper limit of the number field.
  int attemptsLeft = std::max(0, maxCount - models::copyInfo->getCopyCount(copyId));
  showBoss();
  set("countLabel", attemptsLeft, "/", maxCount);
  showRewards(*this, "awardArea", rewards.glance(CELLS), Align::Centre);
  put<NumberView>("amountArea", NumberView::Range{.max = attemptsLeft, .initial = attemptsLeft},
                  [this](int amount) { sweepCount_ = amount; });

  onTap("sweepBtn", [this] { sweep(); });
  onTap("infoBtn", [] { globalManager.tipsManager->showString(texts("SceneCopySweepPanel.text2")); });
}

void SceneCopySweepPanel::showBoss() {
  auto* mission = allTemplates::copyMissionTemplateList->getTemplate(missionId_);
  auto* boss = mission ? allTemplates::monsterTemplateList->getTemplate(mission->bossId) : nullptr;
  // Without a mission or boss template, only the boss part is left as it is; the rest of the panel
  // is still built.
  if (!boss) return;
  showPicture("headIcon", paths::getMonsterHead(toNumber(boss->picPath).value_or(0)));
  set("bossLabel", "Lv.", boss->level, "  ", boss->name);
}

void SceneCopySweepPanel::sweep() {
  // Zero is what the field starts with when no attempts are left. Nothing is sent then, and the
  // panel stays open.
  if (sweepCount_ == 0) return notice().showTip(texts("SceneCopySweepPanel.text1"));
  CommonMessageAdder::sendCopySweep(copyId_, missionId_, sweepCount_);
  dispose();
}

SceneCopySweepTimePanel::SceneCopySweepTimePanel(int copyId, ServerTime endTime)
    : PopUp("copyRaidsSpeedView1", "cancelBtn"), copyId_(copyId), endTime_(endTime) {
  onTap("okBtn", [this] { speedUp(); });
  ticks().addTick(&SceneCopySweepTimePanel::tick, this);
}

int64_t SceneCopySweepTimePanel::secondsLeft() const { return secondsUntil(endTime_); }

void SceneCopySweepTimePanel::tick() {
  // Exactly 0 seconds is still displayed; the panel closes at the first negative value.
  if (secondsLeft() < 0) return dispose();
  set("timeLabel", models::systemDateInfo->secondsToDateString2(secondsLeft()));
}

void SceneCopySweepTimePanel::speedUp() {
  // Rounded up, so a started unit costs a whole gold: with 60 seconds per gold, 61 seconds would
  // cost 2.
  int64_t price = divideUp(secondsLeft(), CopySdInfo::SECONDS_PER_GOLD);
  if (!purse::check({PayType::GOLD, price})) return;
  auto pay = [this] {
    SceneMessageSender::sendCopySweepFast(copyId_);
    dispose();
  };
  Alert::ask(*this, {.text = texts("SceneCopySweepTimePanel.text1", price), .noAlertKey = NoAlertUtils::COPY_SWEEP_ADDSPEED, .onOk = pay});
}
