#pragma once
// Information that the HUD needs from features in higher layers. Each feature supplies a function, and the events after which it must be
// called again.
#include <functional>
#include <map>

#include "core/events/icons.h"
#include "core/ticks.h"

template <class Key, class Value>
class Facts : public EventDispatcher {
 public:
  Facts& supply(Key key, std::function<Value()> fact) {
    facts_[key] = std::move(fact);
    scheduleUpdate();
    return *this;
  }
  template <class... Events>
  Facts& on(EventDispatcher& model, Events... events) {
    (model.addEventListener(events, &Facts::scheduleUpdate, this), ...);
    return *this;
  }
  void scheduleUpdate() { ticks().addTick(&Facts::announce, this); }  // for the next frame, once for many changes

  Value get(Key key) const {  // returns an empty value if nobody supplies this fact
    auto fact = facts_.find(key);
    return fact == facts_.end() ? Value{} : fact->second();
  }

 private:
  void announce() {
    ticks().removeTick(&Facts::announce, this);
    dispatch(GlobalEventType::hud_factsChanged);
  }
  std::map<Key, std::function<Value()>> facts_;
};
