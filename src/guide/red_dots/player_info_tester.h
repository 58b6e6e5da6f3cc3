#pragma once
// Keeps redDots() up to date. A feature adds its checks in its install function:
//
//   playerInfoTester()
//       .add({.type = PopType::sign, .level = welfareSignLevel, .reminder = Reminder::sign, .count = [] { return !signedToday(); }})
//       .on(*models::welfareInfo, GlobalEventType::playerInfo_signUpdate)
//       .at(Moment::everyHalfMinute);
//   playerInfoTester().at(Moment::afterLogin, CommonMessageAdder::getMonthAwardInfo);
//
// A check that is due runs within the next frames, and only once for many events in a row. Each frame runs a few checks.
#include <deque>
#include <functional>
#include <vector>

#include "core/event.h"
#include "data/model/red_dots.h"

enum class Moment {
  afterLogin,      // 60 frames after the hero has entered the world
  longAfterLogin,  // 100 frames after the hero has entered the world
  levelUp,
  bag,              // 120 frames after the last change of the bag
  everyHalfMinute,  // while the hero is in the world: for counts that change with time
};

struct RedDotRow {
  PopType::Type type = PopType::none;  // the red dot whose count is set; none if there is only a reminder
  int part = 0;
  int level = 0;                       // hero level below which the count is 0; the check runs when the hero reaches it
  Reminder reminder = Reminder::none;  // shown while the count is above 0
  std::function<int()> count;          // reads the models and changes nothing
};

class RedDotCheck : public Owner {
 public:
  RedDotCheck(RedDotRow row, int number) : row_(std::move(row)), number_(number) {}

  template <class... Events>
  RedDotCheck& on(auto& source, Events... events) {  // a model or bus()
    (source.addEventListener(events, &RedDotCheck::scheduleRun, this), ...);
    return *this;
  }
  template <class... Moments>
  RedDotCheck& at(Moments... moments) {
    (moments_.push_back(moments), ...);
    return *this;
  }
  void scheduleRun();

 private:
  friend class PlayerInfoTester;
  void run();
  RedDotRow row_;
  int number_;
  std::vector<Moment> moments_;
  bool isDue_ = false;
};

class PlayerInfoTester : public Owner {
 public:
  static constexpr int AFTER_LOGIN_FRAMES = 60, LONG_AFTER_LOGIN_FRAMES = 100, BAG_QUIET_FRAMES = 120, HALF_MINUTE_FRAMES = 1800;
  static constexpr int CHECKS_PER_FRAME = 6;

  PlayerInfoTester();
  RedDotCheck& add(RedDotRow row);
  // Runs an action at this moment, such as a request to the server, if the hero has reached `fromLevel`. An action for a moment after login
  // also runs when the hero reaches `fromLevel` later.
  void at(Moment moment, std::function<void()> action, int fromLevel = 0);

  void clearAllData();  // drops due checks; moments after login and long ticks pause until a hero enters the world

 private:
  friend class RedDotCheck;
  struct Action {
    Moment moment;
    std::function<void()> run;
    int level;
  };
  void getData();
  void updateLevel();
  void goodsUpdate();
  void onBagQuiet() { runMoment(Moment::bag); }
  void tick();
  void runMoment(Moment moment);

  std::deque<RedDotCheck> checks_;
  std::deque<RedDotCheck*> dueChecks_;
  std::vector<Action> actions_;
  bool hasHeroEntered_ = false;
  int oldLevel_ = 0;
  int64_t framesSinceEntry_ = 0;
};

PlayerInfoTester& playerInfoTester();
