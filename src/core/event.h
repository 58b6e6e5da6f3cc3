#pragma once
// Events: models announce their changes with them, and any code can ask for a panel with them, through modules() (core/modules.h).
//
//   namespace GlobalEventType { inline constexpr BusEvent<int> scene_comboKill{114013}; }   // core/events/scene.h
//   bus().addEventListener(GlobalEventType::scene_comboKill, &ComboKillView::setNum, this);
//   bus().dispatch(GlobalEventType::scene_comboKill, kills.count);
//
// The declaration says where an event is raised: a BusEvent on bus(), an EventType on the object that it concerns, which is mostly a model.
// A listener in the wrong place does not compile, and neither does one whose parameters do not match the event's data. It may omit the data
// altogether.
#include <algorithm>
#include <memory>
#include <type_traits>
#include <vector>

#include "engine/base/method.h"

template <class... Data>
struct EventType {
  int number;
  friend constexpr bool operator==(EventType, EventType) = default;
};
template <class... Data>
struct BusEvent {
  int number;
  friend constexpr bool operator==(BusEvent, BusEvent) = default;
};

// Listeners are pairs of a function and a target object, called from the newest to the oldest. Removing a pair only marks it until the next
// frame; adding it again before that restores it. A pair is removed automatically when its target is destroyed.
class EventDispatcher : public Owner {
 public:
  EventDispatcher() = default;
  EventDispatcher(const EventDispatcher&) : Owner() {}  // a copied object starts without listeners
  EventDispatcher& operator=(const EventDispatcher&) { return *this; }
  ~EventDispatcher() {
    if (lists_) lists_->isDisposed = true;
  }

  template <class... Data, class Class, class Object, class... Taken>
  void addEventListener(EventType<Data...> type, void (Class::*function)(Taken...), Object* target) {
    if (hasEnded()) return;
    auto& pairs = getOrAddList<Data...>(type.number).pairs;
    Method<const Data&...> method(function, target);
    bool hasDeadTarget = false;
    for (auto& pair : pairs) {
      if (!pair.method.isAlive()) hasDeadTarget = true;
      else if (pair.method == method) {
        pair.removed = false;
        return;
      }
    }
    pairs.push_back({std::move(method), false});
    if (hasDeadTarget) purgeNextFrame();
  }

  template <class... Data, class Class, class Object, class... Taken>
  void removeEventListener(EventType<Data...> type, void (Class::*function)(Taken...), Object* target) {
    auto* list = findList<Data...>(type.number);
    if (!list) return;
    Method<const Data&...> method(function, target);
    for (auto& pair : list->pairs)
      if (pair.method == method && pair.method.isAlive() && !pair.removed) {
        pair.removed = true;
        return purgeNextFrame();
      }
  }

  template <class... Data>
  void dispatch(EventType<Data...> type, const std::type_identity_t<Data>&... data) {
    std::shared_ptr<Lists> lists = lists_;  // a listener may dispose of this dispatcher
    auto* list = findList<Data...>(type.number);
    if (!list) return;
    RunningDispatch current{lists->innermost};
    lists->innermost = &current;
    for (size_t i = list->pairs.size(); i-- > 0 && !current.isStopped && !lists->isDisposed;) {
      if (list->pairs[i].removed) continue;
      auto method = list->pairs[i].method;  // copied: the list may grow during the call
      method(data...);
    }
    lists->innermost = current.outer;
  }

  template <class... Data>
  bool hasListener(EventType<Data...> type) const {
    auto* list = findList<Data...>(type.number);
    return list && std::any_of(list->pairs.begin(), list->pairs.end(), [](auto& pair) { return !pair.removed && pair.method.isAlive(); });
  }

  // Called by a listener: the listeners that were added before it do not receive the current event. Unused.
  void stopImmediately() {
    if (lists_ && lists_->innermost) lists_->innermost->isStopped = true;
  }
  void dispose();

 private:
  struct ListBase {
    int number;
    const void* dataType;  // distinguishes events that share a number by mistake
    ListBase(int eventNumber, const void* typeOfData) : number(eventNumber), dataType(typeOfData) {}
    virtual ~ListBase() = default;
    virtual void purge() = 0;
  };
  template <class... Data>
  struct List : ListBase {
    struct Pair {
      Method<const Data&...> method;
      bool removed;
    };
    using ListBase::ListBase;
    std::vector<Pair> pairs;
    void purge() override {
      std::erase_if(pairs, [](const Pair& pair) { return pair.removed || !pair.method.isAlive(); });
    }
  };
  struct RunningDispatch {
    RunningDispatch* outer;  // the dispatch() whose listener started this one
    bool isStopped = false;
  };
  struct Lists {
    std::vector<std::unique_ptr<ListBase>> sorted;  // by number
    RunningDispatch* innermost = nullptr;
    bool isDisposed = false;
  };
  template <class... Data>
  static const void* dataTypeOf() {
    static const char address = 0;
    return &address;
  }

  template <class... Data>
  List<Data...>* findList(int number) const {
    return static_cast<List<Data...>*>(findListBase(number, dataTypeOf<Data...>()));
  }
  template <class... Data>
  List<Data...>& getOrAddList(int number) {
    if (auto* list = findList<Data...>(number)) return *list;
    return static_cast<List<Data...>&>(addList(std::make_unique<List<Data...>>(number, dataTypeOf<Data...>())));
  }
  ListBase* findListBase(int number, const void* dataType) const;
  ListBase& addList(std::unique_ptr<ListBase> list);
  void purgeNextFrame();
  void purge();  // runs as a tick in the next frame

  std::shared_ptr<Lists> lists_;
};

class EventBus : EventDispatcher {
 public:
  template <class... Data>
  void addEventListener(BusEvent<Data...> event, auto function, auto* target) {
    EventDispatcher::addEventListener(EventType<Data...>{event.number}, function, target);
  }
  template <class... Data>
  void removeEventListener(BusEvent<Data...> event, auto function, auto* target) {
    EventDispatcher::removeEventListener(EventType<Data...>{event.number}, function, target);
  }
  template <class... Data>
  void dispatch(BusEvent<Data...> event, const std::type_identity_t<Data>&... data) {
    EventDispatcher::dispatch(EventType<Data...>{event.number}, data...);
  }
  template <class... Data>
  bool hasListener(BusEvent<Data...> event) const {
    return EventDispatcher::hasListener(EventType<Data...>{event.number});
  }
};
EventBus& bus();
