/*
 * Decides when red dot checks and timed actions run. Events and moments put a check into
 * dueChecks_ through scheduleRun(), and tick() later takes it out and lets run() write the count
 * to redDots(). Actions skip that queue and run at once. getData() starts the frame count that the
 * login moments depend on, and clearAllData() stops it and empties the queue.
 */
#include "guide/red_dots/player_info_tester.h"

#include <algorithm>
#include <utility>

#include "core/events/goods.h"
#include "core/events/player.h"
#include "core/events/scene.h"
#include "core/ticks.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/hero/self_player_info.h"
#include "engine/base/find.h"

static Model<PlayerInfoTester> redDotChecksModel;

PlayerInfoTester& playerInfoTester() { return *redDotChecksModel; }

void RedDotCheck::scheduleRun() {
  // isDue_ is true exactly while the check waits in dueChecks_, which keeps it from being queued
  // twice.
  if (isDue_) return;
  isDue_ = true;
  playerInfoTester().dueChecks_.push_back(this);
}

void RedDotCheck::run() {
  isDue_ = false;
  // Below the row's level, count() is not called, but 0 is still written, which clears an older
  // value.
  int count = selfInfo().level >= row_.level ? std::max(row_.count(), 0) : 0;
  if (row_.type) redDots().set({row_.type, row_.part}, count);
  if (row_.reminder != Reminder::none) redDots().remind(row_.reminder, count > 0, number_);
}

PlayerInfoTester::PlayerInfoTester() {
  bus().addEventListener(GlobalEventType::playerInfo_selfInfo, &PlayerInfoTester::getData, this);
  bus().addEventListener(GlobalEventType::scene_reConnect, &PlayerInfoTester::clearAllData, this);
  selfInfo().addEventListener(GlobalEventType::playerInfo_level, &PlayerInfoTester::updateLevel, this);
  models::goodsInfoList->addEventListener(GlobalEventType::playerInfo_goodsUpdate, &PlayerInfoTester::goodsUpdate, this);
  ticks().addTick(&PlayerInfoTester::tick, this);
}

// A deque never moves its elements when it grows at the end. The returned reference, the listeners
// and the pointers in dueChecks_ rely on this.
RedDotCheck& PlayerInfoTester::add(RedDotRow row) { return checks_.emplace_back(std::move(row), static_cast<int>(checks_.size()) + 1); }

void PlayerInfoTester::at(Moment moment, std::function<void()> action, int fromLevel) {
  actions_.push_back({moment, std::move(action), fromLevel});
}

void PlayerInfoTester::getData() {
  hasHeroEntered_ = true;
  framesSinceEntry_ = 0;
  oldLevel_ = selfInfo().level;  // so that the level at login does not count as a level-up
}

void PlayerInfoTester::clearAllData() {
  hasHeroEntered_ = false;
  ticks().removeTick(&PlayerInfoTester::onBagQuiet, this);
  // A check whose flag stayed true without a place in the queue could never be scheduled again.
  for (RedDotCheck* check : dueChecks_) check->isDue_ = false;
  dueChecks_.clear();
}

void PlayerInfoTester::updateLevel() {
  int level = selfInfo().level;
  int previousLevel = std::exchange(oldLevel_, level);
  if (level == previousLevel) return;
  // Only checks whose threshold was crossed, in either direction: level 30 matters for 29 to 31,
  // not for 30 to 31.
  for (RedDotCheck& check : checks_)
    if ((previousLevel >= check.row_.level) != (level >= check.row_.level)) check.scheduleRun();
  for (const Action& action : actions_) {
    // Catches up on login actions the hero was too low for. The comparison needs both login
    // moments to stand before levelUp in the enum.
    bool reachedItsLevel = previousLevel < action.level && level >= action.level;
    if (action.moment < Moment::levelUp && reachedItsLevel) action.run();
  }
  runMoment(Moment::levelUp);
  redDots().checkShow();
}

void PlayerInfoTester::tick() {
  if (hasHeroEntered_) {
    ++framesSinceEntry_;
    if (framesSinceEntry_ == AFTER_LOGIN_FRAMES) runMoment(Moment::afterLogin);
    if (framesSinceEntry_ == LONG_AFTER_LOGIN_FRAMES) runMoment(Moment::longAfterLogin);
    if (framesSinceEntry_ % HALF_MINUTE_FRAMES == 0) runMoment(Moment::everyHalfMinute);
  }
  // With 14 checks due, three frames are needed: 6, 6 and 2.
  for (int count = 0; count < CHECKS_PER_FRAME && !dueChecks_.empty(); ++count) {
    RedDotCheck* check = dueChecks_.front();
    dueChecks_.pop_front();
    check->run();
  }
}

void PlayerInfoTester::goodsUpdate() { ticks().callAfter(BAG_QUIET_FRAMES, &PlayerInfoTester::onBagQuiet, this); }

void PlayerInfoTester::runMoment(Moment moment) {
  for (const Action& action : actions_)
    if (action.moment == moment && selfInfo().level >= action.level) action.run();
  for (RedDotCheck& check : checks_)
    if (contains(check.moments_, moment)) check.scheduleRun();
}
