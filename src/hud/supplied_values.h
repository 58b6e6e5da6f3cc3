#pragma once
// Information that the HUD needs from features in higher layers. Each feature supplies a function, and the events after which it must be
// called again.
#include <functional>
#include <map>

#include "core/events/icons.h"
#include "core/ticks.h"
#include "engine/base/find.h"

template <class Key, class Value>
class SuppliedValues : public EventDispatcher {
 public:
  SuppliedValues& supply(Key key, std::function<Value()> supplier) {
    suppliers_[key] = std::move(supplier);
    scheduleUpdate();
    return *this;
  }
  template <class... Events>
  SuppliedValues& on(auto& source, Events... events) {  // a model or bus()
    (source.addEventListener(events, &SuppliedValues::scheduleUpdate, this), ...);
    return *this;
  }
  void scheduleUpdate() { ticks().addTick(&SuppliedValues::announce, this); }  // for the next frame, once for many changes

  Value get(Key key) const {  // returns an empty value if nobody supplies it
    auto* supplier = findIn(suppliers_, key);
    return supplier ? (*supplier)() : Value{};
  }

 private:
  void announce() {
    ticks().removeTick(&SuppliedValues::announce, this);
    dispatch(GlobalEventType::hud_suppliedValuesChanged);
  }
  std::map<Key, std::function<Value()>> suppliers_;
};
