#pragma once
// Features that open on demand: one object for each type, made when it is first opened and kept from then on.
//
//   modules().add<ChatModule>(ModuleType::chat);            // once, where the feature is installed
//   modules().open(ModuleType::chat, 3);                    // anywhere: the chat window on its third tab
//   modules().open(GlobalEventType::scene_showMapPanel, 1); // a panel that opens by event
//
// Asking for what nobody has added is a mistake of the program, and leaves a line in the log.
#include <any>
#include <functional>
#include <map>
#include <memory>
#include <type_traits>

#include "core/event.h"

class BaseModule : public Owner {
 public:
  virtual ~BaseModule() = default;
  virtual void open(const std::any& data, bool first) = 0;

 protected:
  static void logOtherData(const std::any& given, const std::type_info& wanted);
};

// A module says what it is opened with: Module<int> takes a page, Module<ToHomeModuleData> a record, Module<> nothing.
// Opened without data, it gets 0 or an empty record.
template <class Data = void>
class Module : public BaseModule {
 public:
  void open(const std::any& data, bool first) final {
    const Data* given = std::any_cast<Data>(&data);
    if (!given && data.has_value()) logOtherData(data, typeid(Data));
    first ? setup(given ? *given : Data{}) : configure(given ? *given : Data{});
  }

 protected:
  virtual void setup(Data data) { configure(std::move(data)); }  // the first opening
  virtual void configure(Data data) = 0;                         // every later one
};

template <>
class Module<void> : public BaseModule {
 public:
  void open(const std::any&, bool first) final { first ? setup() : configure(); }

 protected:
  virtual void setup() { configure(); }
  virtual void configure() = 0;
};

class ModuleManager {
 public:
  // The arguments go to the module when it is made; the same class may serve several types.
  template <class Kind, class... Args>
  void add(int type, Args... args) {
    makers_[type] = [=] { return std::make_unique<Kind>(args...); };
  }
  void open(int type) { openWith(type, {}); }
  template <class Data>
  void open(int type, Data data) {
    if constexpr (std::is_integral_v<Data> || std::is_enum_v<Data>) openWith(type, static_cast<int>(data));
    else openWith(type, std::move(data));
  }
  template <class... Data>
  void open(EventType<Data...> panel, const std::type_identity_t<Data>&... data) {
    if (bus().hasListener(panel)) bus().dispatch(panel, data...);
    else logUnheard(panel.number);
  }
  bool has(int type) const { return makers_.contains(type); }
  void clear();  // forgets all modules, when the game ends

 private:
  static void logUnheard(int event);
  void openWith(int type, std::any data);
  std::map<int, std::function<std::unique_ptr<BaseModule>()>> makers_;
  std::map<int, std::unique_ptr<BaseModule>> modules_;
};
ModuleManager& modules();
