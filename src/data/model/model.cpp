#include "data/model/model.h"

namespace {
std::vector<BaseModel*>& definedModels() {
  static std::vector<BaseModel*> models;
  return models;
}
Game* gameInTheMaking = nullptr;
}  // namespace

BaseModel::BaseModel(Make make, Clear clear) : make_(make), clear_(clear) { definedModels().push_back(this); }

void BaseModel::makeAll(Game& game) {
  struct Forget {  // kept before the models, so the game destroys it after them
    ~Forget() {
      for (BaseModel* model : definedModels()) model->object_ = nullptr;
    }
  };
  game.keep<Forget>();
  gameInTheMaking = &game;
  for (BaseModel* model : definedModels()) model->object();
  gameInTheMaking = nullptr;
}

void* BaseModel::makeNow() { return gameInTheMaking ? object_ = make_(*gameInTheMaking) : nullptr; }

void BaseModel::clearAll() {
  for (BaseModel* model : definedModels())
    if (model->clear_) model->clear_(model->object_);
}
