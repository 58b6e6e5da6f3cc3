#include "core/event.h"

#include <algorithm>

#include "core/ticks.h"

EventDispatcher& bus() {
  static EventDispatcher dispatcher;
  return dispatcher;
}

EventDispatcher::ListBase* EventDispatcher::findList(int number, const void* kind) const {
  if (!lists_) return nullptr;
  auto at =
      std::lower_bound(lists_->all.begin(), lists_->all.end(), number, [](const auto& list, int wanted) { return list->number < wanted; });
  for (; at != lists_->all.end() && (*at)->number == number; ++at)
    if ((*at)->kind == kind) return at->get();
  return nullptr;
}

EventDispatcher::ListBase& EventDispatcher::keepList(std::unique_ptr<ListBase> list) {
  if (!lists_) lists_ = std::make_shared<Lists>();
  auto at = std::lower_bound(lists_->all.begin(), lists_->all.end(), list->number,
                             [](const auto& other, int wanted) { return other->number < wanted; });
  return **lists_->all.insert(at, std::move(list));
}

void EventDispatcher::purgeSoon() { ticks().addTick(&EventDispatcher::purge, this); }

void EventDispatcher::purge() {
  if (lists_)
    for (auto& list : lists_->all) list->purge();
  ticks().removeTick(&EventDispatcher::purge, this);
}

void EventDispatcher::dispose() {
  if (lists_) lists_->disposed = true;
  lists_.reset();
  endLife();
}
