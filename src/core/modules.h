#pragma once
// Windows and other modules of the game are opened by events:
//
//   modules().open(ModuleType::chat, ChatTab::guild);     // the chat on the tab of the guild
//   modules().open(GlobalEventType::scene_showMapPanel, WORLD_MAP_PAGE);
//
// A panel is opened by its PanelSlot. Opening something that has no listener is a bug, and is logged. Therefore an event to which only an
// open page listens is dispatched on bus() instead.
#include <memory>
#include <type_traits>
#include <vector>

#include "core/event.h"

class ModuleManager {
 public:
  template <class... Data>
  void open(BusEvent<Data...> type, const std::type_identity_t<Data>&... data) {
    if (bus().hasListener(type)) bus().dispatch(type, data...);
    else logMissingListener(type.number);
  }

  // Adds a module that is created when first opened. The module may use anything installed in Game, because modules are destroyed first.
  template <class Kind>
  void add(BusEvent<> type, void (Kind::*onOpen)() = nullptr) {
    modules_.push_back(std::make_shared<Module<Kind>>(type, onOpen));
  }
  void clear();

 private:
  template <class Kind>
  class Module : public Owner {
   public:
    Module(BusEvent<> type, void (Kind::*onOpen)()) : onOpen_(onOpen) { bus().addEventListener(type, &Module::open, this); }

   private:
    void open() {
      if (!module_) module_ = std::make_unique<Kind>();
      if (onOpen_) (module_.get()->*onOpen_)();
    }
    void (Kind::*onOpen_)();
    std::unique_ptr<Kind> module_;
  };
  static void logMissingListener(int event);
  std::vector<std::shared_ptr<void>> modules_;
};
ModuleManager& modules();
