#include "guide/red_dots/player_info_tester.h"

#include <algorithm>
#include <utility>

#include "core/events/goods.h"
#include "core/events/player.h"
#include "core/events/scene.h"
#include "core/ticks.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/hero/self_player_info.h"

static Model<PlayerInfoTester> tester;

PlayerInfoTester& playerInfoTester() { return *tester; }

void RedDotCheck::recount() {
  if (!std::exchange(due_, true)) tester->due_.push_back(this);
}

void RedDotCheck::run() {
  due_ = false;
  int count = selfInfo().level >= row_.level ? std::max(row_.count(), 0) : 0;
  if (row_.type) redDots().set(row_.type, count, row_.part);
  if (row_.reminder != Reminder::none) redDots().remind(row_.reminder, count > 0, number_);
}

PlayerInfoTester::PlayerInfoTester() {
  bus().addEventListener(GlobalEventType::playerInfo_selfInfo, &PlayerInfoTester::getData, this);
  bus().addEventListener(GlobalEventType::scene_reConnect, &PlayerInfoTester::clearAllData, this);
  selfInfo().addEventListener(GlobalEventType::playerInfo_level, &PlayerInfoTester::updateLevel, this);
  models::goodsInfoList->addEventListener(GlobalEventType::playerInfo_goodsUpdate, &PlayerInfoTester::goodsUpdate, this);
  ticks().addTick(&PlayerInfoTester::tick, this);
}

RedDotCheck& PlayerInfoTester::add(RedDotRow row) { return checks_.emplace_back(std::move(row), static_cast<int>(checks_.size()) + 1); }

void PlayerInfoTester::at(Moment moment, std::function<void()> action, int fromLevel) {
  actions_.push_back({moment, std::move(action), fromLevel});
}

void PlayerInfoTester::getData() {
  entered_ = true;
  frames_ = 0;
  oldLevel_ = selfInfo().level;  // so that the level at login does not count as a level-up
}

void PlayerInfoTester::clearAllData() {
  entered_ = false;
  bagQuietIn_ = 0;
  for (RedDotCheck* check : std::exchange(due_, {})) check->due_ = false;
}

void PlayerInfoTester::updateLevel() {
  int level = selfInfo().level, before = std::exchange(oldLevel_, level);
  if (level == before) return;
  for (RedDotCheck& check : checks_)
    if ((before >= check.row_.level) != (level >= check.row_.level)) check.recount();
  for (const Action& action : actions_)
    if (action.moment < Moment::levelUp && before < action.level && level >= action.level) action.run();
  reach(Moment::levelUp);
  redDots().checkShow();
}

void PlayerInfoTester::tick() {
  if (entered_) {
    ++frames_;
    if (frames_ == AFTER_LOGIN) reach(Moment::afterLogin);
    if (frames_ == LONG_AFTER_LOGIN) reach(Moment::longAfterLogin);
    if (frames_ % LONG_TICK == 0) reach(Moment::longTick);
  }
  if (bagQuietIn_ > 0 && --bagQuietIn_ == 0) reach(Moment::bag);
  for (int done = 0; done < CHECKS_A_FRAME && !due_.empty(); ++done) {
    RedDotCheck* check = due_.front();
    due_.pop_front();
    check->run();
  }
}

void PlayerInfoTester::reach(Moment moment) {
  for (const Action& action : actions_)
    if (action.moment == moment && selfInfo().level >= action.level) action.run();
  for (RedDotCheck& check : checks_)
    if (std::ranges::count(check.moments_, moment)) check.recount();
}
