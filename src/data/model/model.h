#pragma once
// A model is a global object that holds one part of the game's state. Each model has a header that declares it and a source file that
// defines it; there is no central list. Models are created together with the game, and their clearAllData() is called before another hero
// enters the world or a connection is made.
//
//   namespace models { extern Model<TeamData> teamData; }   // team_data.h
//   Model<TeamData> models::teamData;                       // team_data.cpp
#include <concepts>

#include "core/game.h"
#include "engine/base/ref.h"

struct Lasts {
  static constexpr struct AllRoles {
  } allRoles{};  // for models that are kept when another hero enters the world, such as settings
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
  void* makeNow();  // creates the model on first use, because the constructor of one model may use another
  Make make_;
  Clear clear_;
  void* object_ = nullptr;
};

template <class Kind>
class Model : BaseModel {
 public:
  Model() : BaseModel(create, [](void* model) { static_cast<Kind*>(model)->clearAllData(); }) {}
  explicit Model(Lasts::AllRoles) : BaseModel(create, nullptr) {}

  Kind* get() { return static_cast<Kind*>(object()); }  // nullptr while no game is running
  operator Kind*() { return get(); }
  Kind* operator->() { return get(); }

 private:
  static void* create(Game& game) {
    if constexpr (std::derived_from<Kind, RefCounted>) return game.keep<Ref<Kind>>(make<Kind>()).get();
    else return &game.keep<Kind>();
  }
};
