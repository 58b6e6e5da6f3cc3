/*
 * Registers each model when it is constructed, creates the objects when a game starts, and clears
 * them on request.
 */
#include "data/model/model.h"

namespace {
std::vector<BaseModel*>& definedModels() {
  // Local to the function, because models are globals in several source files with no fixed order
  // of construction; the vector must exist for whichever comes first.
  static std::vector<BaseModel*> models;
  return models;
}
Game* startingGame = nullptr;
}  // namespace

BaseModel::BaseModel(Create create, Clear clear) : create_(create), clear_(clear) { definedModels().push_back(this); }

void BaseModel::createAll(Game& game) {
  struct ClearPointers {  // installed before the models, so the game destroys it after them
    ~ClearPointers() {
      for (BaseModel* model : definedModels()) model->object_ = nullptr;
    }
  };
  game.install<ClearPointers>();
  startingGame = &game;
  for (BaseModel* model : definedModels()) model->object();
  startingGame = nullptr;
}

void* BaseModel::createNow() {
  if (startingGame) object_ = create_(*startingGame);
  return object_;
}

void BaseModel::clearAll() {
  for (BaseModel* model : definedModels())
    if (model->clear_) model->clear_(model->object_);
}
