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

struct Lifetime {
  static constexpr struct AllRoles {
  } allRoles{};  // for models that are kept when another hero enters the world, such as settings
};

class BaseModel {
 public:
  static void createAll(Game& game);
  static void clearAll();

 protected:
  using Create = void* (*)(Game&);
  using Clear = void (*)(void*);
  BaseModel(Create create, Clear clear);
  void* object() { return object_ ? object_ : createNow(); }

 private:
  void* createNow();  // creates the model on first use, because the constructor of one model may use another
  Create create_;
  Clear clear_;
  void* object_ = nullptr;
};

template <class Kind>
class Model : BaseModel {
 public:
  Model() : BaseModel(create, [](void* model) { static_cast<Kind*>(model)->clearAllData(); }) {}
  explicit Model(Lifetime::AllRoles) : BaseModel(create, nullptr) {}

  Kind* get() { return static_cast<Kind*>(object()); }  // nullptr while no game is running
  operator Kind*() { return get(); }
  Kind* operator->() { return get(); }

 private:
  static void* create(Game& game) {
    if constexpr (std::derived_from<Kind, RefCounted>) return game.install<Ref<Kind>>(make<Kind>()).get();
    else return &game.install<Kind>();
  }
};
