// Measures the calls to the scene graph that screens make most often.
#include "benchmarks/bench.h"
#include "benchmarks/in_game.h"
#include "core/events/modules.h"
#include "core/modules.h"
#include "engine/app/app.h"
#include "engine/scene/label.h"
#include "engine/scene/layouts.h"

static Bench scene("scene", [] {
  if (!app().start({.headless = true})) return;
  std::string rows;
  // A row counts as six widgets: itself, its four children, and the btnLabel inside its button.
  // Forty rows make the 240.
  for (int i = 0; i < 40; ++i) {
    rows +=
        std::string(i ? "," : "") + R"({"kind":"row","name":"row)" + std::to_string(i) + R"(","children":[{"kind":"image","name":"icon"},
      {"kind":"label","name":"nameLabel","text":"铁剑"},{"kind":"label","name":"countLabel","text":"12"},{"kind":"button","name":"buyBtn","text":"购买"}]})";
  }
  layouts().parse("bench", R"({"kind":"grid","columns":4,"children":[)" + rows + "]}");
  app().showScene(*make<Scene>());
  auto screen = layouts().make("bench");
  printValue("a screen of 240 widgets from its layout",
             measureNs(
                 [] {
                   // The new screen is not added to the scene, and the one frame that follows is
                   // part of the measured time.
                   layouts().make("bench");
                   app().runFrames(1);
                 },
                 1) /
                 1000,
             "us", "<1000");
  printValue("a child found by its path among 240", measureNs([&] { screen->find("row39/buyBtn/btnLabel"); }), "ns", "<2000");
  // The label is looked up once, when the lambda is made, so only the call of text() is timed. The
  // text equals the one from the layout.
  printValue("a text set that is set already", measureNs([&, &label = screen->at<Label>("nameLabel")] { label.text("铁剑"); }), "ns",
             "<20");

  app().scene()->add(*screen);
  // Lets the screen be drawn before the count starts, so that the work of its first frames is left
  // out.
  app().runFrames(2);
  int64_t before = allocationCount();
  app().runFrames(100);
  printValue("allocations in a frame of a screen at rest", static_cast<double>(allocationCount() - before) / 100, "", "<1");
  // Lets go of the screen before the app stops.
  screen = {};
  app().stop();
});

static Bench window("window", [] {
  runInGame([] {
    modules().open(ModuleType::setting);
    // Gives the window time to open before the memory is read.
    app().runFrames(60);
    printMemory("memory with one full window open", "<12.5");
  });
});
