#include "data/model/red_dots.h"

#include "core/events/icons.h"

RedDots& redDots() {
  static RedDots dots;
  return dots;
}

void RedDots::set(int type, int count, int part) {
  int& old = counts_[{type, part}];
  if (old == count) return;
  old = count;
  dispatch(GlobalEventType::quickIcon_popData, type);
}

int RedDots::count(int type, int part) const {
  auto at = counts_.find({type, part});
  return at == counts_.end() ? 0 : at->second;
}
