// Plays the scenarios of the tour to measure the frame times of all screens, and the memory that they leave in use.
#include <cstdio>

#include "benchmarks/bench.h"
#include "benchmarks/on_tour.h"
#include "core/events/modules.h"
#include "core/modules.h"
#include "data/model/game_setting.h"
#include "data/model/people/chat_item_list.h"
#include "engine/services/services.h"
#include "sandbox/sandbox.h"
#include "tour/tour.h"

namespace {

constexpr const char* LONG_LISTS = "long_lists";

template <class Wanted>
std::vector<const tour::Scenario*> scenariosWhere(Wanted wanted) {
  std::vector<const tour::Scenario*> scenarios;
  for (auto& scenario : tour::Scenario::all())
    if (wanted(scenario)) scenarios.push_back(&scenario);
  return scenarios;
}

bool showsScreens(const tour::Scenario& scenario) {
  return scenario.feature != "monkey" && scenario.feature != LONG_LISTS && !scenario.start.onRequest;
}

Bench screens("screens", [] {
  auto reports = timeScenarioFrames(scenariosWhere(showsScreens), {});
  Samples openings;
  int slowScreens = 0;
  for (auto& report : reports) {
    for (auto& [file, costs] : report.screenshots) {
      openings.values.push_back(costs.slowestSinceTouchMs());
      if (costs.slowestMs() <= tour::FrameCosts::LIMIT_MS) continue;
      ++slowScreens;
      printValue("  on the way to " + report.scenario->name + "/" + file, costs.slowestMs(), "ms", "<16.7");
    }
  }
  printValue("screens of the tour", static_cast<double>(openings.values.size()), "");
  printValue("opening a screen, its slowest frame: median", openings.quantile(0.5), "ms", "<4");
  printValue("opening a screen, its slowest frame: worst", openings.quantile(1), "ms", "<16.7");
  printValue("slowest frame of the whole tour", slowestFrameMs(reports), "ms", "<16.7");
  printValue("screens with a frame over 16.7 ms on the way", slowScreens, "", "<1");
});

Bench lists("lists", [] {
  for (auto& report : timeScenarioFrames(scenariosWhere([](auto& scenario) { return scenario.feature == LONG_LISTS; }), {}))
    printValue("opening and scrolling " + report.scenario->name + ": slowest frame", slowestFrameMs({report}), "ms", "<16.7");
});

// The items of the new world get new ids, because the client does not offer again what an earlier hero has declined.
void openNewWorld(const tour::Start& start) {
  int64_t lastItemId = tour::server().world.store.newItemId();
  tour::stage().resetServer(start);
  while (tour::server().world.store.newItemId() < lastItemId) continue;
}

// Plays all scenarios in one client, each with a new hero in a new world. Leaves out the whole story, which takes minutes.
void playAllScenarios() {
  // Seconds from 10:00, when a world begins, until the login, as in the tour. At 10:00 sharp, some events are not open yet.
  constexpr double SECONDS_UNTIL_LOGIN = 4;
  constexpr double REST_SECONDS = 200;  // until unused pictures are freed
  auto scenarios =
      scenariosWhere([](auto& scenario) { return showsScreens(scenario) && !scenario.start.atSplash && !scenario.start.isLong; });
  for (auto* scenario : scenarios) {
    try {
      modules().open(ModuleType::startLib);
      models::chatItemList->clear();  // the chat is kept for a hero who returns, and all scenarios use the same hero name
      storage().open("");             // a scenario expects a new device, on which nothing has been stored yet
      // Stores this setting again, because the next log-out reads it.
      models::gameSetting->setValue("tempRequest", true);
      openNewWorld(scenario->start);
      tour::waitSeconds(SECONDS_UNTIL_LOGIN);
      tour::logIn();
      scenario->play();
    } catch (const tour::ScenarioAborted&) {
      tour::journal::reportFault(formatText("%s broke off; its later screens were not opened", scenario->name));
    }
  }
  modules().open(ModuleType::startLib);
  tour::waitSeconds(REST_SECONDS);
}

void playThreeRounds() {
  tour::stage().options.drawsEveryFrame = false;  // draws only some frames: this is three times as fast, and still fills the picture caches
  playAllScenarios();
  printMemory("memory after every screen was opened, with the sandbox", "<60");
  for (const char* round : {"second", "third"}) {
    double usedMb = usedMemoryMb(), allocatedBeforeMb = allocatedMb();
    playAllScenarios();
    printValue(formatText("growth in the %s round", round), usedMemoryMb() - usedMb, "MB", "<1");
    printValue(formatText("growth of the allocated memory in the %s round", round), allocatedMb() - allocatedBeforeMb, "MB", "<1");
  }
  printValue("most memory at any time of all rounds, libraries and files included", peakMemoryMb(), "MB");
}

Bench memory("memory", [] {
  std::puts("memory: every screen is opened three times, which takes five to ten minutes");
  std::fflush(stdout);
  tour::Scenario scenario{"three_rounds", "bench", {}, playThreeRounds};
  timeScenarioFrames({&scenario}, {}, 1);
});

}  // namespace
