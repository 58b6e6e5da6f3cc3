// Measures frame times in four situations, and memory in all but the first: standing in town, a field with sixty figures of which half are
// walking, a fight against thirty monsters, and ten minutes of playing.
#include <cmath>
#include <numeric>

#include "benchmarks/bench.h"
#include "benchmarks/on_tour.h"
#include "core/events/trigger.h"
#include "core/global_manager.h"
#include "data/static/world/behavior_type.h"
#include "engine/app/by_hand.h"
#include "sandbox/sandbox.h"
#include "tests/support/field.h"
#include "tour/tour.h"
#include "world/scene/scene_module.h"

namespace {

constexpr int PLAYERS = 10, MONSTERS = 49, ATTACKERS = 30;  // not counting the hero
constexpr int FIRST_EXTRA = 900'000;                        // first id of the figures that only the client knows
constexpr int SECOND = 60, UNSEEN = 2 * SECOND;  // in frames; the first UNSEEN frames are not measured, because pictures are still loading
constexpr int TOWN_SECONDS = 10;
constexpr int WOLF = 2001;

MapPoint place(int i) { return {900 + i * 97 % 640, 480 + i * 61 % 560}; }

template <class Record>
void say(int type, const Record& record) {
  tour::Stage::NotTheClient speaking;
  tour::server().world.player(tour::heroId())->send(type, record);
}

void addMonster(int number, MapPoint at, uint32_t state) {
  say(MessageType::MAP_MONSTER_INFO_UPDATE, MapMonsterInfoUpdate{{{.monsterId = FIRST_EXTRA + number,
                                                                   .templateId = WOLF + number % 5,
                                                                   .warState = 1,
                                                                   .x = at.x,
                                                                   .y = at.y,
                                                                   .maxHP = 100,
                                                                   .currentHP = 70,
                                                                   .speed = Field::SPEED / 2,
                                                                   .state = state}}});
}

void crowd() {
  for (int i = 0; i < PLAYERS; ++i)
    say(MessageType::MAP_USER_ADD, MapUserAdd{{Field::entry(FIRST_EXTRA + i, filled("少侠%s", i), i % 6 + 1, place(i))}});
  for (int i = 0; i < MONSTERS; ++i) addMonster(i, place(i + 13), i % 4 ? RoleState::common : RoleState::fighting);
  UNTIL(globalManager.sceneModule->figures.count() > PLAYERS + MONSTERS);
}

// Half of the monsters and players walk. The hero walks to and fro, which scrolls the map.
void walk(int frame) {
  if (frame % SECOND != 0) return;
  int round = frame / SECOND;
  for (auto& [id, monster] : sceneInfo().sceneMonsterList.getMonsters())
    if (id >= FIRST_EXTRA && id % 2) monster->setPath({monster->getPosition(), place(static_cast<int>(id) + round % 2 * 7)});
  for (auto& [id, player] : sceneInfo().scenePlayerList.getNearlyPlayerList()) {
    if (id == tour::heroId()) player->setPath({player->getPosition(), Point(Field::PLACE) + Point{round % 2 ? 130.f : -130.f, 0}});
    else if (id >= FIRST_EXTRA && id < FIRST_EXTRA + PLAYERS && id % 2)
      player->setPath({player->getPosition(), place(static_cast<int>(id) + round)});
  }
}

void surround() {
  for (int i = 0; i < ATTACKERS; ++i) {
    double angle = i * 0.7;
    MapPoint at{Field::PLACE.x + static_cast<int>(std::cos(angle) * (90 + i * 3)),
                Field::PLACE.y + static_cast<int>(std::sin(angle) * (70 + i * 3))};
    addMonster(i, at, RoleState::fighting);
  }
  UNTIL(globalManager.sceneModule->figures.count() > ATTACKERS);
}

void strike(int kind, int64_t id, int skill, std::vector<TargetAttack::Target> targets) {
  for (auto& target : targets) target.state = RoleState::fighting;
  say(MessageType::TARGET_ATTACK,
      TargetAttack{kind, id, skill, 1, Field::PLACE.x, Field::PLACE.y, RoleState::fighting, std::move(targets)});
}

// Each monster hits the hero once a second, and the hero hits four monsters a second.
void fight(int frame) {
  constexpr int BITE = 9, WHIRL = 102, EVERY = SECOND / ATTACKERS;
  if (frame % EVERY == 0)
    strike(SceneObjType::monster, FIRST_EXTRA + frame / EVERY % ATTACKERS, BITE,
           {{tour::heroId(), SceneObjType::player, {{50 + frame % 40, BehaviorType::hit}}}});
  if (frame % SECOND != 0) return;
  std::vector<TargetAttack::Target> targets;
  for (int i = 1; i <= 4; ++i)
    targets.push_back({FIRST_EXTRA + (frame / SECOND * 4 + i) % ATTACKERS,
                       SceneObjType::monster,
                       {{40 + frame / SECOND, i == 1 ? BehaviorType::powerHit : BehaviorType::hit}}});
  strike(SceneObjType::player, tour::heroId(), WHIRL, std::move(targets));
}

void measure(const std::string& name, void (*fill)(), void (*play)(int frame), const char* allocationsGoal) {
  constexpr int FRAMES = 10 * SECOND;
  tour::travel(Field::MAP);
  tour::walkTo(Field::PLACE);
  fill();
  int64_t allocated = 0;
  for (int frame = 0; frame < UNSEEN + FRAMES; ++frame) {
    if (frame == UNSEEN) tour::stage().takeCosts(), allocated = 0;
    play(frame);
    int64_t before = allocations();
    tour::stage().frames(1);
    allocated += allocations() - before;
  }
  figure(name + ", allocations a frame", static_cast<double>(allocated) / FRAMES, "", allocationsGoal);
  memoryFigures(name + ", memory with the sandbox", "<49");
  figure(name + ", allocated memory", allocatedMb(), "MB");
  tour::glimpse("end");
}

void timeInTheField(const std::string& name, void (*play)(), const char* medianGoal) {
  tour::Leg leg{"field", "bench", {}, play};
  auto stations = timeOnTour({&leg}, {.width = 1280, .height = 720}).front().stations;
  if (stations.empty()) return;
  Rounds frames{{stations[0].costs.ms.begin(), stations[0].costs.ms.end()}};
  figure(name + ", median frame", frames.at(0.5), "ms", medianGoal);
  figure(name + ", worst frame", frames.at(1), "ms", "<16.7");
}

constexpr const char *CROWD = "field of 60 figures", *FIGHT = "fight with 30 attackers", *HUNT = "ten minutes of walking and fighting";

void huntAround() {
  constexpr int HUNTS = 10, MINUTE = 60;
  for (int hunt = 0; hunt < HUNTS; ++hunt) {
    bus().dispatch(GlobalEventType::trigger_walkToMonster, WOLF + hunt % 5);
    tour::pass(MINUTE);
  }
  EXPECT(tour::spoken(MessageType::TARGET_ATTACK));
  memoryFigures(filled("%s, memory with the sandbox", HUNT), "<49");
  tour::glimpse("end");
}

void standInTown() {
  for (bool whole : {false, true}) {
    for (int frame = 0; frame < UNSEEN + TOWN_SECONDS * SECOND; ++frame) {
      if (frame == UNSEEN) tour::stage().takeCosts();
      if (whole) uncoverWindow();
      tour::stage().frames(1);
    }
    tour::glimpse(whole ? "whole" : "changed");
  }
}

void timeInTown() {
  tour::Leg leg{"town", "bench", {}, standInTown};
  auto stations = timeOnTour({&leg}, {.width = 1280, .height = 720}).front().stations;
  if (stations.size() != 2) return;
  auto aSecond = [](const tour::FrameCosts& costs) { return std::accumulate(costs.ms.begin(), costs.ms.end(), 0.0) / TOWN_SECONDS; };
  figure("a second in town", aSecond(stations[0].costs), "ms", "<25");
  figure("a second in town, if every frame were painted whole", aSecond(stations[1].costs), "ms");
}

void walkInACrowd() { measure(CROWD, crowd, walk, ""); }
void fightACrowd() { measure(FIGHT, surround, fight, "<20"); }

Bench town("town", timeInTown);
Bench walking("field", [] { timeInTheField(CROWD, walkInACrowd, "<1"); });
Bench fighting("fight", [] { timeInTheField(FIGHT, fightACrowd, ""); });
Bench playing("play", [] { timeInTheField(HUNT, huntAround, ""); });

}  // namespace
