/*
 * Keeps listener lists sorted by event number, and creates the container only with the first list.
 * Lists with the same number but another data type lie side by side.
 */
#include "core/event.h"

#include <algorithm>

#include "core/ticks.h"

EventBus& bus() {
  static EventBus dispatcher;
  return dispatcher;
}

EventDispatcher::ListBase* EventDispatcher::findListBase(int number, const void* dataType) const {
  if (!lists_) return nullptr;
  auto at = std::lower_bound(lists_->sorted.begin(), lists_->sorted.end(), number,
                             [](const auto& list, int wanted) { return list->number < wanted; });
  // The binary search finds the first list of this number; the data type decides among its
  // neighbours.
  for (; at != lists_->sorted.end() && (*at)->number == number; ++at)
    if ((*at)->dataType == dataType) return at->get();
  return nullptr;
}

EventDispatcher::ListBase& EventDispatcher::addList(std::unique_ptr<ListBase> list) {
  if (!lists_) lists_ = std::make_shared<Lists>();
  auto at = std::lower_bound(lists_->sorted.begin(), lists_->sorted.end(), list->number,
                             [](const auto& list, int wanted) { return list->number < wanted; });
  // The reference stays valid when later lists are inserted, because only the pointers move.
  return **lists_->sorted.insert(at, std::move(list));
}

void EventDispatcher::purgeNextFrame() { ticks().addTick(&EventDispatcher::purge, this); }

void EventDispatcher::purge() {
  if (lists_)
    for (auto& list : lists_->sorted) list->purge();
  // Removes its own tick, so one request purges once.
  ticks().removeTick(&EventDispatcher::purge, this);
}

void EventDispatcher::dispose() {
  // Set before the reset, so that any other holder of the shared lists can still see it.
  if (lists_) lists_->isDisposed = true;
  lists_.reset();
  endLife();
}
