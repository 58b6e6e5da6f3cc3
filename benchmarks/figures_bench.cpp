// The peach grove with sixty figures in sight, half of them walking, and a fight of thirty: what a frame costs, and what all of it
// needs in memory.
#include <cmath>
#include <fstream>

#include "benchmarks/bench.h"
#include "core/game.h"
#include "core/global_manager.h"
#include "core/paths.h"
#include "data/models.h"
#include "data/static/behavior_type.h"
#include "data/static/table_loader.h"
#include "engine/files.h"
#include "engine/widget.h"
#include "tests/support/field.h"
#include "ui/kit/install.h"
#include "world/install.h"
#include "world/scene/scene_module.h"

namespace {

constexpr int PLAYERS = 10, MONSTERS = 49, ATTACKERS = 30;  // and the hero
constexpr int SECOND = 60, UNSEEN = 2 * SECOND;             // frames; in the first ones pictures still come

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

void walk(Field& field, int frame) {                        // every second one, to and fro
  if (frame % SECOND != 0) return;
  int round = frame / SECOND;
  for (auto& [id, monster] : field.scene.sceneMonsterList.getMonsters()) {
    int to = static_cast<int>(id) + 13 + round % 2 * 7;
    if (id % 2) monster->setPath({monster->getPosition(), place(to)});
  }
  for (auto& [id, player] : field.scene.scenePlayerList.getNearlyPlayerList())
    if (id % 2) player->setPath({player->getPosition(), place(static_cast<int>(id) + round)});
}

void surround(Field& field) {
  for (int i = 0; i < ATTACKERS; ++i) {
    double angle = i * 0.7;
    MapPoint at{Field::PLACE.x + static_cast<int>(std::cos(angle) * (90 + i * 3)), Field::PLACE.y + static_cast<int>(std::sin(angle) * (70 + i * 3))};
    field.monster(1 + i, 2001 + i % 5, at, {}, RoleState::fighting);
  }
  app().until([&] { return globalManager.sceneModule->figures.count() > ATTACKERS; }, 1000);
}

void strike(Field& field, int kind, int64_t id, int skill, std::vector<TargetAttack::Target> targets) {
  for (auto& target : targets) target.state = RoleState::fighting;
  field.server.say(MessageType::TARGET_ATTACK, TargetAttack{kind, id, skill, 1, Field::PLACE.x, Field::PLACE.y, RoleState::fighting, std::move(targets)});
}

void fight(Field& field, int frame) {                       // each strikes the hero once a second, and the hero four of them
  constexpr int BITE = 9, WHIRL = 102, EVERY = SECOND / ATTACKERS;
  if (frame % EVERY == 0) {
    int id = 1 + frame / EVERY % ATTACKERS;
    strike(field, SceneObjType::monster, id, BITE, {{Field::SELF, SceneObjType::player, {{50 + frame % 40, BehaviorType::hit}}}});
  }
  if (frame % SECOND != 0) return;
  std::vector<TargetAttack::Target> targets;
  for (int i = 1; i <= 4; ++i)
    targets.push_back({(frame / SECOND * 4 + i) % ATTACKERS + 1, SceneObjType::monster, {{40 + frame / SECOND, i == 1 ? BehaviorType::powerHit : BehaviorType::hit}}});
  strike(field, SceneObjType::player, Field::SELF, WHIRL, std::move(targets));
}

void measure(const std::string& name, const char* goal, void (*fill)(Field&), void (*play)(Field&, int frame)) {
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
    fill(field);
    Rounds logic, draw, whole;
    int64_t before = 0;
    for (int frame = 0; frame < 12 * SECOND; ++frame) {
      if (frame == UNSEEN) before = allocations();
      play(field, frame);
      app().frames(1);
      if (frame < UNSEEN) continue;
      auto& cost = app().lastFrame();
      logic.values.push_back(cost.logicMs);
      draw.values.push_back(cost.drawMs);
      whole.values.push_back(cost.logicMs + cost.drawMs);
    }
    figure(name + ", logic, median", logic.at(0.5), "ms");
    figure(name + ", drawing, median", draw.at(0.5), "ms");
    figure(name + ", frame, median", whole.at(0.5), "ms", goal);
    figure(name + ", frame, 99 %", whole.at(0.99), "ms", goal);
    figure(name + ", frame, worst", whole.at(1), "ms");
    figure(name + ", allocations a frame", static_cast<double>(allocations() - before) / static_cast<double>(whole.values.size()), "");
    figure(name + ", memory", megabytes(), "MB", "<73");
  }
  app().stop();
}

Bench walking("field", [] { measure("field of 60 figures", "<8", crowd, walk); });
Bench fighting("fight", [] { measure("fight with 30 attackers", "<10", surround, fight); });

}  // namespace
