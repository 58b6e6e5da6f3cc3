#include "core/game.h"

#include "core/global_data.h"
#include "core/modules.h"
#include "core/triggers.h"
#include "core/unfinished.h"

Game::~Game() {
  modules().clear();
  triggers().clear();
  unfinished().clear();
  while (!kept_.empty()) kept_.pop_back();
  globalData = {};
}
