// Measures frame times in four situations, and memory in all but the first: standing in town, a field with sixty figures of which half are
// walking, a fight against thirty monsters, and ten minutes of playing.
#include <cmath>
#include <numeric>

#include "benchmarks/bench.h"
#include "benchmarks/on_tour.h"
#include "core/events/trigger.h"
#include "core/global_manager.h"
#include "engine/app/headless_frames.h"
#include "protocol/behavior_type.h"
#include "sandbox/sandbox.h"
#include "tests/support/test_map.h"
#include "tour/tour.h"
#include "world/scene/scene_module.h"

namespace {

constexpr int PLAYERS = 10, MONSTERS = 49, ATTACKERS = 30;                     // not counting the hero
constexpr int FIRST_CLIENT_ONLY_ID = 900'000;                                  // first id of the figures that only the client knows
constexpr int FRAMES_PER_SECOND = 60, WARM_UP_FRAMES = 2 * FRAMES_PER_SECOND;  // not measured, because pictures are still loading
constexpr int TOWN_SECONDS = 10;
// The first of five template ids in a row: the code below adds 0 to 4 to it.
constexpr int WOLF = 2001;

// Scatters figures without random numbers, so each run has the same crowd. The remainders keep x
// in 900 to 1539 and y in 480 to 1039: i = 7 gives 679 % 640 = 39 and so x = 939, with y = 480 +
// 427 = 907.
MapPoint crowdPlace(int i) { return {900 + i * 97 % 640, 480 + i * 61 % 560}; }

// `Record` is deduced from the message type alone, which lets callers write the record as a list
// in braces.
template <class Record>
void sendToHero(ServerMessage<Record> type, const std::type_identity_t<Record>& record) {
  // Lives until the end of the function, so that allocations made for sending are not counted as
  // the client's.
  tour::Stage::UncountedWork speaking;
  tour::server().world.player(tour::heroId())->send(type, record);
}

void addMonster(int number, MapPoint at, uint32_t state) {
  sendToHero(MessageType::MAP_MONSTER_INFO_UPDATE, {{{.monsterId = FIRST_CLIENT_ONLY_ID + number,
                                                      .templateId = WOLF + number % 5,
                                                      .warState = 1,
                                                      .x = at.x,
                                                      .y = at.y,
                                                      .maxHP = 100,
                                                      .currentHP = 70,
                                                      .speed = TestMap::SPEED / 2,
                                                      .state = state}}});
}

void addCrowd() {
  for (int i = 0; i < PLAYERS; ++i)
    sendToHero(MessageType::MAP_USER_ADD,
               {{TestMap::playerRecord(FIRST_CLIENT_ONLY_ID + i, formatText("少侠%s", i), i % 6 + 1, crowdPlace(i))}});
  // The shift by 13 keeps monsters off the places of the players, which use 0 to 9. Every fourth
  // monster is in the fighting state, 13 of the 49.
  for (int i = 0; i < MONSTERS; ++i) addMonster(i, crowdPlace(i + 13), i % 4 ? RoleState::common : RoleState::fighting);
  // More than 59 figures means that the hero has been counted as well. Frames measured earlier
  // would show an incomplete crowd.
  WAIT_UNTIL(globalManager.sceneModule->figures.count() > PLAYERS + MONSTERS);
}

// Half of the monsters and players walk. The hero walks to and fro, which scrolls the map.
void moveCrowd(int frame) {
  // New paths are given only once a second, and the figures follow them in the frames between.
  if (frame % FRAMES_PER_SECOND != 0) return;
  int round = frame / FRAMES_PER_SECOND;
  // Only odd ids walk. A monster's place switches between two values as `round % 2 * 7` is 0 or 7,
  // so it goes back and forth.
  for (auto& [id, monster] : sceneInfo().sceneMonsterList.getMonsters())
    if (id >= FIRST_CLIENT_ONLY_ID && id % 2) monster->setPath({monster->getPosition(), crowdPlace(static_cast<int>(id) + round % 2 * 7)});
  for (auto& [id, player] : sceneInfo().scenePlayerList.getNearlyPlayerList()) {
    // The hero's target alternates between 130 left and 130 right of the starting place, so he
    // never drifts away from the crowd.
    if (id == tour::heroId()) player->setPath({player->getPosition(), Point(TestMap::PLACE) + Point{round % 2 ? 130.f : -130.f, 0}});
    else if (id >= FIRST_CLIENT_ONLY_ID && id < FIRST_CLIENT_ONLY_ID + PLAYERS && id % 2)
      player->setPath({player->getPosition(), crowdPlace(static_cast<int>(id) + round)});
  }
}

void addAttackers() {
  for (int i = 0; i < ATTACKERS; ++i) {
    double angle = i * 0.7;
    // The attackers stand in a widening spiral around the hero, about nine to a turn. Horizontally
    // its radius grows from 90 to 177, vertically from 70 to 157.
    MapPoint at{TestMap::PLACE.x + static_cast<int>(std::cos(angle) * (90 + i * 3)),
                TestMap::PLACE.y + static_cast<int>(std::sin(angle) * (70 + i * 3))};
    addMonster(i, at, RoleState::fighting);
  }
  WAIT_UNTIL(globalManager.sceneModule->figures.count() > ATTACKERS);
}

void sendAttack(SceneObjType::Type kind, int64_t id, int skill, std::vector<TargetAttack::Target> targets) {
  for (auto& target : targets) target.state = RoleState::fighting;
  sendToHero(MessageType::TARGET_ATTACK, {.kind = kind,
                                          .attackerId = id,
                                          .skillId = skill,
                                          .skillLevel = 1,
                                          .x = TestMap::PLACE.x,
                                          .y = TestMap::PLACE.y,
                                          .state = RoleState::fighting,
                                          .targets = std::move(targets)});
}

// Each monster hits the hero once a second, and the hero hits four monsters a second.
void attackEachOther(int frame) {
  // 60 / 30 gives a bite every 2 frames, so all 30 attackers have their turn within a second. With
  // more than 60 attackers the division would give 0, and the remainder below would divide by
  // zero.
  constexpr int BITE = 9, WHIRL = 102, FRAMES_PER_BITE = FRAMES_PER_SECOND / ATTACKERS;
  if (frame % FRAMES_PER_BITE == 0)
    sendAttack(SceneObjType::monster, FIRST_CLIENT_ONLY_ID + frame / FRAMES_PER_BITE % ATTACKERS, BITE,
               {{tour::heroId(), SceneObjType::player, {{50 + frame % 40, BehaviorType::hit}}}});
  if (frame % FRAMES_PER_SECOND != 0) return;
  std::vector<TargetAttack::Target> targets;
  // The targets move on by four each second: 1 to 4, then 5 to 8, and in second 7 they wrap around
  // to 29, 0, 1 and 2. The first of the four takes the power hit.
  for (int i = 1; i <= 4; ++i)
    targets.push_back({FIRST_CLIENT_ONLY_ID + (frame / FRAMES_PER_SECOND * 4 + i) % ATTACKERS,
                       SceneObjType::monster,
                       {{40 + frame / FRAMES_PER_SECOND, i == 1 ? BehaviorType::powerHit : BehaviorType::hit}}});
  sendAttack(SceneObjType::player, tour::heroId(), WHIRL, std::move(targets));
}

// Runs a situation on the test map: `fill` sets up the figures once, then `play` acts before each
// frame. It has to run inside a scenario, because the frame costs reach timeInTheField() through
// the screenshot at the end.
void measure(const std::string& name, void (*fill)(), void (*play)(int frame), const char* allocationsGoal) {
  constexpr int FRAMES = 10 * FRAMES_PER_SECOND;
  tour::travelTo(TestMap::MAP);
  tour::walkTo(TestMap::PLACE);
  fill();
  int64_t allocated = 0;
  for (int frame = 0; frame < WARM_UP_FRAMES + FRAMES; ++frame) {
    if (frame == WARM_UP_FRAMES) {
      // Takes out the costs collected so far and drops them, so that the screenshot at the end
      // holds only frames after the warm-up. The allocations restart at the same frame.
      tour::stage().takeFrameCosts();
      allocated = 0;
    }
    play(frame);
    // Read after play(), so that only allocations made during the frame itself are added.
    int64_t before = allocationCount();
    tour::stage().runFrames(1);
    allocated += allocationCount() - before;
  }
  printValue(name + ", allocations a frame", static_cast<double>(allocated) / FRAMES, "", allocationsGoal);
  printMemory(name + ", memory with the sandbox", "<49");
  printValue(name + ", allocated memory", allocatedMb(), "MB");
  tour::screenshotAtOnce("end");
}

// `play` must take a screenshot after its last frame, because the costs are read from the first
// one. If there is none, no rows are printed.
void timeInTheField(const std::string& name, void (*play)(), const char* medianGoal) {
  tour::Scenario scenario{"field", "bench", {}, play};
  auto screenshots = timeScenarioFrames({&scenario}, {.width = 1280, .height = 720}).front().screenshots;
  if (screenshots.empty()) return;
  Samples frames{{screenshots[0].costs.ms.begin(), screenshots[0].costs.ms.end()}};
  printValue(name + ", median frame", frames.quantile(0.5), "ms", medianGoal);
  // A part of 1 picks the highest value, so a single slow frame is enough to miss this goal.
  printValue(name + ", worst frame", frames.quantile(1), "ms", "<16.7");
}

constexpr const char *CROWD = "field of 60 figures", *FIGHT = "fight with 30 attackers", *HUNT = "ten minutes of walking and fighting";

void huntAround() {
  constexpr int HUNT_COUNT = 10, SECONDS_PER_HUNT = 60;
  for (int hunt = 0; hunt < HUNT_COUNT; ++hunt) {
    // Ten hunts over five templates, so each kind of monster is sought twice.
    bus().dispatch(GlobalEventType::trigger_walkToMonster, WOLF + hunt % 5);
    tour::waitSeconds(SECONDS_PER_HUNT);
  }
  // Makes sure that a fight has really taken place, or the memory printed below would be that of
  // mere walking.
  EXPECT_SOON(tour::hasExchanged(MessageType::TARGET_ATTACK));
  printMemory(formatText("%s, memory with the sandbox", HUNT), "<49");
  tour::screenshotAtOnce("end");
}

void standInTown() {
  // The same view is measured twice, first with the usual painting and then with the whole window
  // repainted before every frame. Each pass has its own warm-up, whose costs are dropped.
  for (bool paintsWhole : {false, true}) {
    for (int frame = 0; frame < WARM_UP_FRAMES + TOWN_SECONDS * FRAMES_PER_SECOND; ++frame) {
      if (frame == WARM_UP_FRAMES) tour::stage().takeFrameCosts();
      if (paintsWhole) repaintWholeWindow();
      tour::stage().runFrames(1);
    }
    tour::screenshotAtOnce(paintsWhole ? "whole" : "changed");
  }
}

void timeInTown() {
  tour::Scenario scenario{"town", "bench", {}, standInTown};
  auto screenshots = timeScenarioFrames({&scenario}, {.width = 1280, .height = 720}).front().screenshots;
  // Both passes are needed. Their order in standInTown() decides the indices below: 0 is "changed"
  // and 1 is "whole".
  if (screenshots.size() != 2) return;
  // Adds up all frames of a pass and divides by its seconds: 600 frames of .04 ms make 24 ms, or
  // 2.4 ms for each second.
  auto costPerSecond = [](const tour::FrameCosts& costs) { return std::accumulate(costs.ms.begin(), costs.ms.end(), 0.0) / TOWN_SECONDS; };
  printValue("a second in town", costPerSecond(screenshots[0].costs), "ms", "<25");
  printValue("a second in town, if every frame were painted whole", costPerSecond(screenshots[1].costs), "ms");
}

// A scenario takes a function without arguments, so these two wrap measure() with their own.
void walkInACrowd() { measure(CROWD, addCrowd, moveCrowd, ""); }
void fightACrowd() { measure(FIGHT, addAttackers, attackEachOther, "<20"); }

// Constructing these objects registers them, and nothing else refers to them. The names are what
// `./bench` matches its arguments against.
Bench town("town", timeInTown);
Bench walking("field", [] { timeInTheField(CROWD, walkInACrowd, "<1"); });
Bench fighting("fight", [] { timeInTheField(FIGHT, fightACrowd, ""); });
Bench playing("play", [] { timeInTheField(HUNT, huntAround, ""); });

}  // namespace
