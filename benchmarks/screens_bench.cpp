// Plays the scenarios of the tour to measure the frame times of all screens, and the memory that they leave in use.
#include <cstdio>

#include "benchmarks/bench.h"
#include "benchmarks/on_tour.h"
#include "core/events/modules.h"
#include "core/modules.h"
#include "data/model/game_setting.h"
#include "data/model/people/chat_item_list.h"
#include "engine/services/services.h"
#include "tour/tour.h"

namespace {

constexpr const char* LONG_LISTS = "long_lists";

template <class Wanted>
std::vector<const tour::Leg*> legsWhere(Wanted wanted) {
  std::vector<const tour::Leg*> legs;
  for (auto& leg : tour::Leg::all())
    if (wanted(leg)) legs.push_back(&leg);
  return legs;
}

bool showsScreens(const tour::Leg& leg) { return leg.feature != "storm" && leg.feature != LONG_LISTS; }

Bench screens("screens", [] {
  auto reports = timeOnTour(legsWhere(showsScreens), {});
  Rounds openings;
  int late = 0;
  for (auto& report : reports) {
    for (auto& [file, costs] : report.stations) {
      openings.values.push_back(costs.opening());
      if (costs.slowest() <= tour::FrameCosts::LIMIT_MS) continue;
      ++late;
      figure("  on the way to " + report.leg->name + "/" + file, costs.slowest(), "ms", "<16.7");
    }
  }
  figure("screens of the tour: stations", static_cast<double>(openings.values.size()), "");
  figure("opening a screen, its slowest frame: median", openings.at(0.5), "ms", "<4");
  figure("opening a screen, its slowest frame: worst", openings.at(1), "ms", "<16.7");
  figure("slowest frame of the whole tour", slowestFrame(reports), "ms", "<16.7");
  figure("stations with a frame over 16.7 ms on the way", late, "", "<1");
});

Bench lists("lists", [] {
  for (auto& report : timeOnTour(legsWhere([](auto& leg) { return leg.feature == LONG_LISTS; }), {}))
    figure("opening and scrolling " + report.leg->name + ": slowest frame", slowestFrame({report}), "ms", "<16.7");
});

// Plays all scenarios in one client, each with a new hero in a new world.
void playAllLegs() {
  // Seconds from 10:00, when a world begins, until the login, as in the tour. At 10:00 sharp, some events are not open yet.
  constexpr double AT_THE_LOGIN = 4;
  constexpr double AT_REST = 200;  // seconds at the login screen, until unused pictures are freed and the memory can be measured
  auto legs = legsWhere([](auto& leg) { return showsScreens(leg) && !leg.start.atSplash; });
  for (auto* leg : legs) {
    try {
      modules().open(ModuleType::startLib);
      models::chatItemList->clear();  // the chat is kept for a hero who returns, and all scenarios use the same hero name
      storage().open("");             // a scenario expects a new device, on which nothing has been stored yet
      // Stores this setting again, because the next log-out reads it.
      models::gameSetting->setValue("tempRequest", true);
      tour::stage().newWorld(leg->start);
      tour::pass(AT_THE_LOGIN);
      tour::logIn();
      leg->play();
    } catch (const tour::Lost&) { tour::journal::fault(filled("%s broke off; its later screens were not opened", leg->name)); }
  }
  modules().open(ModuleType::startLib);
  tour::pass(AT_REST);
}

void threeRounds() {
  tour::stage().options.everyFrame = false;  // draws only some frames: this is three times as fast, and still fills the picture caches
  playAllLegs();
  memoryFigures("memory after every screen was opened, with the sandbox", "<60");
  for (const char* round : {"second", "third"}) {
    double held = heldMb(), allocated = allocatedMb();
    playAllLegs();
    figure(filled("growth in the %s round", round), heldMb() - held, "MB", "<1");
    figure(filled("growth of the allocated memory in the %s round", round), allocatedMb() - allocated, "MB", "<1");
  }
  figure("most memory at any time of all rounds, libraries and files included", mostResidentMb(), "MB");
}

Bench memory("memory", [] {
  std::puts("memory: every screen is opened three times, which takes five to ten minutes");
  std::fflush(stdout);
  tour::Leg leg{"three_rounds", "bench", {}, threeRounds};
  timeOnTour({&leg}, {}, 1);
});

}  // namespace
