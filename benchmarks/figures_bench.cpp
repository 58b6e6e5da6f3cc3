// The peach grove with sixty figures in sight, half of them walking: what a frame costs, and what all of it needs in memory.
#include <fstream>

#include "benchmarks/bench.h"
#include "core/game.h"
#include "core/global_manager.h"
#include "core/paths.h"
#include "data/models.h"
#include "data/static/table_loader.h"
#include "engine/files.h"
#include "engine/widget.h"
#include "tests/support/field.h"
#include "ui/kit/install.h"
#include "world/install.h"
#include "world/scene/scene_module.h"

namespace {

constexpr int PLAYERS = 10, MONSTERS = 49;                  // and the hero

double megabytes() {                                        // of the whole program
  std::ifstream file("/proc/self/status");
  std::string word;
  double kilobytes = 0;
  while (file >> word)
    if (word == "VmRSS:") file >> kilobytes;
  return kilobytes / 1024;
}

MapPoint place(int i) { return {900 + i * 97 % 640, 480 + i * 61 % 560}; }

void crowd(Field& field) {
  for (int i = 0; i < PLAYERS; ++i) field.player(100 + i, "少侠" + std::to_string(i), i % 6 + 1, place(i));
  for (int i = 0; i < MONSTERS; ++i) field.monster(1 + i, 2001 + i % 5, place(i + 13), {}, i % 4 ? RoleState::common : RoleState::fighting);
  app().until([&] { return globalManager.sceneModule->figures.count() > PLAYERS + MONSTERS; }, 1000);
}

void walk(Field& field, int round) {                        // every second one, to and fro
  for (auto& [id, monster] : field.scene.sceneMonsterList.getMonsters()) {
    int to = static_cast<int>(id) + 13 + round % 2 * 7;
    if (id % 2) monster->setPath({monster->getPosition(), place(to)});
  }
  for (auto& [id, player] : field.scene.scenePlayerList.getNearlyPlayerList())
    if (id % 2) player->setPath({player->getPosition(), place(static_cast<int>(id) + round)});
}

Bench bench("field", [] {
  if (!app().start({.width = 1280, .height = 720, .headless = true})) return;
  {
    app().show(*make<Scene>());
    bool loaded = false;
    loadInterface(*app().scene(), [&] { loaded = true; });
    app().until([&] { return loaded; });
    Game game;
    installModels(game);
    installKit(game, *app().scene());
    installWorld(game);
    TableLoader tables(files::read(paths::getConfigPath()).value_or(""));
    while (tables.step()) {}
    Field field;
    crowd(field);
    Rounds logic, draw, whole;
    int64_t before = 0;
    for (int round = 0; round < 12; ++round) {
      walk(field, round);
      if (round == 2) before = allocations();               // every picture has been seen
      for (int i = 0; i < 60; ++i) {
        app().frames(1);
        if (round < 2) continue;
        auto& cost = app().lastFrame();
        logic.values.push_back(cost.logicMs);
        draw.values.push_back(cost.drawMs);
        whole.values.push_back(cost.logicMs + cost.drawMs);
      }
    }
    figure("field of 60 figures, logic, median", logic.at(0.5), "ms");
    figure("field of 60 figures, drawing, median", draw.at(0.5), "ms");
    figure("field of 60 figures, frame, median", whole.at(0.5), "ms", "<8");
    figure("field of 60 figures, frame, 99 %", whole.at(0.99), "ms", "<8");
    figure("field of 60 figures, frame, worst", whole.at(1), "ms");
    figure("field of 60 figures, allocations a frame", static_cast<double>(allocations() - before) / static_cast<double>(whole.values.size()), "");
    figure("field of 60 figures, memory", megabytes(), "MB", "<73");
  }
  app().stop();
});

}  // namespace
