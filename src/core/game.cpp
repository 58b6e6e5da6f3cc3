/*
 * Ties the game clock to the app's ticks and takes the shared state down again, with the parts
 * removed last to first.
 */
#include "core/game.h"

#include "core/global_data.h"
#include "core/logout_reminder.h"
#include "core/modules.h"
#include "core/ticks.h"
#include "core/triggers.h"
#include "engine/app/app.h"
#include "engine/services/socket.h"

Game::Game() {
  ticks().startAt(timeMs());
  app().onTick([](int64_t ms) { ticks().enterFrame(ms); });
}

Game::~Game() {
  // Replaces the tick callback with an empty one before the clearing below starts.
  app().onTick({});
  serverSocket().removeHandlers();
  modules().clear();
  triggers().clear();
  logoutReminder().clear();
  while (!parts_.empty()) parts_.pop_back();
  globalData = {};
}
