/*
 * Holds two independent stores: counts by kind and part, and reminders with the sources that
 * report them as due. Events go out only when a stored count or the number of shown reminders
 * changes.
 */
#include "data/model/red_dots.h"

#include <algorithm>
#include <utility>

#include "core/events/icons.h"
#include "data/model/hero/self_player_info.h"

RedDots& redDots() {
  static RedDots dots;
  return dots;
}

void RedDots::set(Dot dot, int count) {
  // A missing count is created as 0, so setting it to 0 at first dispatches nothing.
  int& storedCount = counts_[{dot.type, dot.part}];
  if (storedCount == count) return;
  storedCount = count;
  dispatch(GlobalEventType::quickIcon_popData, dot.type);
}

int RedDots::count(Dot dot) const {
  int sum = 0;
  // Keys are sorted by kind, then part. With 3 in part 0 and 1 in part 2, ALL_PARTS gives 4 and
  // part 2 gives 1.
  for (auto at = counts_.lower_bound({dot.type, 0}); at != counts_.end() && at->first.first == dot.type; ++at)
    if (dot.part == Dot::ALL_PARTS || dot.part == at->first.second) sum += at->second;
  return sum;
}

bool RedDots::any(const Dots& dots) const {
  return std::ranges::any_of(dots, [this](Dot dot) { return count(dot) > 0; });
}

void RedDots::remind(Reminder reminder, bool isDue, int source) {
  if (isDue) {
    reminders_[reminder].insert(source);
  } else if (auto found = reminders_.find(reminder); found != reminders_.end()) {
    found->second.erase(source);
    if (found->second.empty()) reminders_.erase(found);
  }
  checkShow();
}

void RedDots::dismiss(Reminder reminder) {
  reminders_.erase(reminder);
  checkShow();
}

void RedDots::checkShow() {
  // Nothing here watches the level, so this must be called again when the level changes.
  bool areShown = !reminders_.empty() && selfInfo().level >= REMINDER_LEVEL;
  int count = areShown ? static_cast<int>(reminders_.size()) : 0;
  if (showCount_ == count) return;
  showCount_ = count;
  dispatch(GlobalEventType::quickIcon_skill);
}

void RedDots::clear() {
  // The counts are emptied before the events go out, so listeners already read 0.
  for (auto& [dot, count] : std::exchange(counts_, {}))
    if (count != 0) dispatch(GlobalEventType::quickIcon_popData, dot.first);
  reminders_.clear();
  checkShow();
}
