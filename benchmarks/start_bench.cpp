// Measures the time from the start of the program to the login screen, for a player who skips the splash with a tap.
#include <unistd.h>

#include "benchmarks/bench.h"
#include "boot/game_scene.h"
#include "engine/app/app.h"
#include "engine/app/finger.h"
#include "engine/services/services.h"

static Bench startOnce(".start", [] {
  http::setTestServer(
      [](std::string_view url) { return url.find("url.txt") != url.npos ? "-1###https://update.example.com/" : "c538\nd538\nf538\n"; });
  if (!app().start({.headless = true, .virtualClock = false})) _exit(1);
  gameRestart();
  app().runFrames(1);
  finger.tap(*app().scene()->find<Widget>("splash"));
  _exit(app().runUntil([] { return app().scene()->find("quickBtn") && !app().scene()->find("updateView"); }) ? 0 : 1);
});

static Bench start("start", [] {
  Samples starts;
  for (int run = 0; run < 9; ++run) {
    Stopwatch watch;
    if (!runInOwnProcess(".start")) return markAsFailed();
    starts.values.push_back(watch.ms());
  }
  printValue("start to login screen, by the wall clock, the best of 9", starts.quantile(0), "ms", "<300");
});
