// The peach grove with sixty figures in sight, half of them walking, a fight with thirty, and ten minutes of playing: what a frame
// costs, and what all of it needs in memory.
#include <cmath>

#include "benchmarks/bench.h"
#include "benchmarks/in_game.h"
#include "core/events/trigger.h"
#include "data/static/table/table_loader.h"
#include "data/static/world/behavior_type.h"
#include "tests/support/field.h"
#include "tests/support/in_world.h"

namespace {

constexpr int PLAYERS = 10, MONSTERS = 49, ATTACKERS = 30;  // and the hero
constexpr int SECOND = 60, UNSEEN = 2 * SECOND;             // frames; in the first ones pictures still come

MapPoint place(int i) { return {900 + i * 97 % 640, 480 + i * 61 % 560}; }

void crowd(Field& field) {
  for (int i = 0; i < PLAYERS; ++i) field.player(100 + i, "少侠" + std::to_string(i), i % 6 + 1, place(i));
  for (int i = 0; i < MONSTERS; ++i) field.monster(1 + i, 2001 + i % 5, place(i + 13), {}, i % 4 ? RoleState::common : RoleState::fighting);
  app().until([&] { return globalManager.sceneModule->figures.count() > PLAYERS + MONSTERS; }, 1000);
}

void walk(Field& field, int frame) {  // every second one, to and fro; the map follows the hero
  if (frame % SECOND != 0) return;
  int round = frame / SECOND;
  for (auto& [id, monster] : field.scene.sceneMonsterList.getMonsters()) {
    int to = static_cast<int>(id) + 13 + round % 2 * 7;
    if (id % 2) monster->setPath({monster->getPosition(), place(to)});
  }
  for (auto& [id, player] : field.scene.scenePlayerList.getNearlyPlayerList()) {
    Point to = id == Field::SELF ? Point(Field::PLACE) + Point{round % 2 ? 130.f : -130.f, 0} : Point(place(static_cast<int>(id) + round));
    if (id % 2) player->setPath({player->getPosition(), to});
  }
}

void surround(Field& field) {
  for (int i = 0; i < ATTACKERS; ++i) {
    double angle = i * 0.7;
    MapPoint at{Field::PLACE.x + static_cast<int>(std::cos(angle) * (90 + i * 3)),
                Field::PLACE.y + static_cast<int>(std::sin(angle) * (70 + i * 3))};
    field.monster(1 + i, 2001 + i % 5, at, {}, RoleState::fighting);
  }
  app().until([&] { return globalManager.sceneModule->figures.count() > ATTACKERS; }, 1000);
}

void strike(Field& field, int kind, int64_t id, int skill, std::vector<TargetAttack::Target> targets) {
  for (auto& target : targets) target.state = RoleState::fighting;
  field.server.say(MessageType::TARGET_ATTACK,
                   TargetAttack{kind, id, skill, 1, Field::PLACE.x, Field::PLACE.y, RoleState::fighting, std::move(targets)});
}

void fight(Field& field, int frame) {  // each strikes the hero once a second, and the hero four of them
  constexpr int BITE = 9, WHIRL = 102, EVERY = SECOND / ATTACKERS;
  if (frame % EVERY == 0) {
    int id = 1 + frame / EVERY % ATTACKERS;
    strike(field, SceneObjType::monster, id, BITE, {{Field::SELF, SceneObjType::player, {{50 + frame % 40, BehaviorType::hit}}}});
  }
  if (frame % SECOND != 0) return;
  std::vector<TargetAttack::Target> targets;
  for (int i = 1; i <= 4; ++i)
    targets.push_back({(frame / SECOND * 4 + i) % ATTACKERS + 1,
                       SceneObjType::monster,
                       {{40 + frame / SECOND, i == 1 ? BehaviorType::powerHit : BehaviorType::hit}}});
  strike(field, SceneObjType::player, Field::SELF, WHIRL, std::move(targets));
}

void measure(const std::string& name, const char* goal, void (*fill)(Field&), void (*play)(Field&, int frame)) {
  loadTables();
  Field field;
  fill(field);
  Rounds logic, draw, whole;
  int64_t before = 0;
  for (int frame = 0; frame < 12 * SECOND; ++frame) {
    if (frame == UNSEEN) before = allocations();
    play(field, frame);
    app().frames(1);
    if (frame < UNSEEN) continue;
    logic.values.push_back(app().lastFrame().logicMs);
    draw.values.push_back(app().lastFrame().drawMs);
    whole.values.push_back(frameMs());
  }
  figure(name + ", logic, median", logic.at(0.5), "ms");
  figure(name + ", drawing, median", draw.at(0.5), "ms");
  figure(name + ", frame, median", whole.at(0.5), "ms", goal);
  figure(name + ", frame, 99 %", whole.at(0.99), "ms", goal);
  figure(name + ", frame, worst", whole.at(1), "ms");
  figure(name + ", allocations a frame", static_cast<double>(allocations() - before) / static_cast<double>(whole.values.size()), "");
}

Bench walking("field", [] {
  inGame([] {
    measure("field of 60 figures", "<8", crowd, walk);
    figure("field of 60 figures, memory", megabytes(), "MB", "<73");
  });
});
Bench fighting("fight", [] { inGame([] { measure("fight with 30 attackers", "<10", surround, fight); }); });

Bench playing("play", [] {
  inGame([] {
    InWorld world;
    world.enter();
    bus().dispatch(GlobalEventType::trigger_walkToMonster, 2001);
    world.enter();
    constexpr int TEN_MINUTES = 600 * SECOND;
    int late = 0;
    double worst = 0;
    for (int frame = 0; frame < TEN_MINUTES; ++frame) {
      app().frames(1);
      late += frameMs() > 16.7;
      worst = std::max(worst, frameMs());
    }
    figure("ten minutes of walking and fighting, frames over 16.7 ms", 100.0 * late / TEN_MINUTES, "%", "<0.1");
    figure("ten minutes of walking and fighting, worst frame", worst, "ms");
    figure("ten minutes of walking and fighting, memory", megabytes(), "MB", "<73");
  });
});

}  // namespace
