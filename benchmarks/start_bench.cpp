// From nothing to the login screen, for a player who taps the splash away.
#include "benchmarks/bench.h"
#include "boot/game_scene.h"
#include "core/global_manager.h"
#include "engine/app/app.h"
#include "engine/app/finger.h"
#include "engine/services/services.h"

static Bench start("start", [] {
  http::serve(
      [](std::string_view url) { return url.find("url.txt") != url.npos ? "-1###https://update.example.com/" : "c538\nd538\nf538\n"; });
  Stopwatch all;
  if (!app().start({.headless = true})) return;
  gameRestart();
  app().frames(1);
  finger.tap(*app().scene()->find<Widget>("splash"));
  while (!globalManager.containerManager || app().scene()->find("updateView")) app().frames(1);
  figure("start to login screen", all.ms(), "ms", "<1000");
  app().stop();
  http::serve({});
});
