#pragma once
// Runs a benchmark inside the whole game with all its screens, at 1280x720 pixels and without a display.
#include "boot/install.h"
#include "core/game.h"
#include "engine/app/app.h"
#include "engine/scene/widget.h"
#include "ui/install.h"
#include "ui/kit/windows/container_manager.h"

template <class Play>
void runInGame(Play play) {
  if (!app().start({.width = 1280, .height = 720, .headless = true})) return;
  {
    auto scene = make<Scene>();
    app().showScene(*scene);
    bool loaded = false;
    loadInterface(*scene, [&] { loaded = true; });
    app().runUntil([&] { return loaded; });
    Game game;
    installGame(game, *scene);
    play();
    layers().closeAllWindows();  // as the game does before it ends
  }
  app().stop();
}
