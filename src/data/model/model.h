#pragma once
// The name under which everybody reaches a model. Its header declares it, its source file defines it; there is no list.
// It is made with the game, and its clearAllData() is called before the next role or connection.
//
//   namespace models { extern Model<TeamData> teamData; }   // team_data.h
//   Model<TeamData> models::teamData;                       // team_data.cpp
#include <concepts>

#include "core/game.h"
#include "engine/base/ref.h"

struct Lasts {
  static constexpr struct AllRoles {
  } allRoles{};  // for a model that is not emptied: settings
};

class BaseModel {
 public:
  static void makeAll(Game& game);
  static void clearAll();

 protected:
  using Make = void* (*)(Game&);
  using Clear = void (*)(void*);
  BaseModel(Make make, Clear clear);
  void* object() { return object_ ? object_ : makeNow(); }

 private:
  void* makeNow();  // so that one model's constructor may use another
  Make make_;
  Clear clear_;
  void* object_ = nullptr;
};

template <class Kind>
class Model : BaseModel {
 public:
  Model() : BaseModel(create, [](void* model) { static_cast<Kind*>(model)->clearAllData(); }) {}
  explicit Model(Lasts::AllRoles) : BaseModel(create, nullptr) {}

  Kind* get() { return static_cast<Kind*>(object()); }  // none while no game runs
  operator Kind*() { return get(); }
  Kind* operator->() { return get(); }

 private:
  static void* create(Game& game) {
    if constexpr (std::derived_from<Kind, RefCounted>) return game.keep<Ref<Kind>>(make<Kind>()).get();
    else return &game.keep<Kind>();
  }
};
