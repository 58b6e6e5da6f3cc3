#pragma once
// Windows and other modules of the game are opened by events:
//
//   modules().open(ModuleType::chat, 3);                    // the chat on its third tab
//   modules().open(GlobalEventType::scene_showMapPanel, 1);
//
// A panel is opened by its PanelSlot. Opening something that has no listener is a bug, and is logged.
#include <memory>
#include <type_traits>
#include <vector>

#include "core/event.h"

class ModuleManager {
 public:
  template <class... Data>
  void open(EventType<Data...> type, const std::type_identity_t<Data>&... data) {
    if (bus().hasListener(type)) bus().dispatch(type, data...);
    else logUnheard(type.number);
  }

  // Adds a module that is created when first opened. The module may use anything that Game keeps, because modules are destroyed first.
  template <class Kind>
  void add(EventType<> type, void (Kind::*shown)() = nullptr) {
    modules_.push_back(std::make_shared<Module<Kind>>(type, shown));
  }
  void clear();

 private:
  template <class Kind>
  class Module : public Owner {
   public:
    Module(EventType<> type, void (Kind::*shown)()) : shown_(shown) { bus().addEventListener(type, &Module::open, this); }

   private:
    void open() {
      if (!made_) made_ = std::make_unique<Kind>();
      if (shown_) (made_.get()->*shown_)();
    }
    void (Kind::*shown_)();
    std::unique_ptr<Kind> made_;
  };
  static void logUnheard(int event);
  std::vector<std::shared_ptr<void>> modules_;
};
ModuleManager& modules();
