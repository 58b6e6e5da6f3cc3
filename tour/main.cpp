// The tour: an end-to-end test that plays the game headless and saves screenshots.
#include <algorithm>
#include <cinttypes>
#include <cstdio>
#include <filesystem>
#include <map>
#include <set>

#include "tour/kit/runner.h"
#include "tour/kit/summary.h"

using namespace tour;

namespace {

// Lists the scenarios from the registry, so a new one appears here by itself. The 2 becomes the
// exit status for wrong use, which keeps it apart from the 1 of a tour that found faults.
int printUsage() {
  std::puts(
      "tour FOLDER [--size WIDTHxHEIGHT] [--user FOLDER] [--quick] [--timed RUNS] "
      "[--interruptions none|some|all] [--monkey STEPS] [--seed NUMBER] [FEATURE or SCENARIO...]\n"
      "  --user           shows the art in FOLDER/update/res/\n"
      "  --quick          draws nothing but the pictures\n"
      "  --timed          draws every frame and takes no pictures; tour.txt tells the slowest frames, each by its cheapest run\n"
      "  --interruptions  at some screenshots, or at all, tries a lost connection, a log-out and the end of the game\n"
      "  --monkey         from every screenshot on, tries so many random touches and hostile messages\n"
      "Scenarios:");
  for (const Scenario& scenario : Scenario::all()) std::printf("  %s, of %s\n", scenario.name.c_str(), scenario.feature.c_str());
  return 2;
}

// Fills in one option that takes a value. False stands for an unknown name as well as an
// unreadable value, so main goes on to try the word as a feature or scenario before it complains.
bool readOption(const std::string& name, const std::string& value, Options& options) {
  // sscanf counts the numbers it has read: 960x640 gives 2, while 960 alone gives 1 and is
  // refused.
  if (name == "--size") return std::sscanf(value.c_str(), "%dx%d", &options.width, &options.height) == 2;
  if (name == "--user") {
    options.userFolder = value;
    return true;
  }
  if (name == "--monkey") return std::sscanf(value.c_str(), "%d", &options.monkeySteps) == 1;
  if (name == "--seed") return std::sscanf(value.c_str(), "%" SCNu64, &options.seed) == 1;
  if (name != "--interruptions") return false;
  static const std::map<std::string, Options::Interruptions> INTERRUPTIONS = {
      {"none", Options::Interruptions::none}, {"some", Options::Interruptions::some}, {"all", Options::Interruptions::all}};
  auto interruptions = INTERRUPTIONS.find(value);
  if (interruptions == INTERRUPTIONS.end()) return false;
  options.interruptions = interruptions->second;
  return true;
}

// Several scenarios can share a feature, so the set names it once.
int printUnknownWord(const std::string& word) {
  std::set<std::string> features;
  for (const Scenario& scenario : Scenario::all()) features.insert(scenario.feature);
  std::string all;
  for (auto& feature : features) all += " " + feature;
  std::fprintf(stderr, "\"%s\" is no option, feature or scenario, or lacks its value. The features:%s\n", word.c_str(), all.c_str());
  return 2;
}

bool isCalled(const Scenario& scenario, const std::string& name) { return scenario.name == name || scenario.feature == name; }

}  // namespace

// Reads the words, picks the scenarios, plays or times them and writes the summary. It returns 0
// without faults, 1 for faults or failed coverage, and 2 for anything that stops the tour before
// it starts.
int main(int count, char** arguments) {
  // The folder for the results must come first, so a dash here means that it was left out.
  if (count < 2 || arguments[1][0] == '-') return printUsage();
  Options options;
  std::vector<std::string> wanted;
  int timedRuns = 0;
  for (int i = 2; i < count; ++i) {
    std::string word = arguments[i];
    if (word == "--quick") options.drawsOnlyPictures = true;
    else if (word == "--timed" && i + 1 < count && std::sscanf(arguments[i + 1], "%d", &timedRuns) == 1) ++i;
    else if (i + 1 < count && readOption(word, arguments[i + 1], options)) ++i;
    else if (std::ranges::any_of(Scenario::all(), [&](auto& scenario) { return isCalled(scenario, word); })) wanted.push_back(word);
    else return printUnknownWord(word);
  }
  if (std::string art = options.userFolder + "/update/res"; !options.userFolder.empty() && !std::filesystem::is_directory(art)) {
    std::fprintf(stderr, "There is no folder %s.\n", art.c_str());
    return 2;
  }
  std::vector<const Scenario*> scenarios;
  std::set<std::string> names;
  for (const Scenario& scenario : Scenario::all()) {
    // isCalled picks scenarios by name, so two of the same name could not be told apart. Unwanted
    // scenarios are checked too.
    if (!names.insert(scenario.name).second) {
      std::printf("Two scenarios are called %s.\n", scenario.name.c_str());
      return 2;
    }
    // A scenario marked onRequest plays only if its name or its feature is given.
    bool isWanted =
        wanted.empty() ? !scenario.start.onRequest : std::ranges::any_of(wanted, [&](auto& name) { return isCalled(scenario, name); });
    if (isWanted) scenarios.push_back(&scenario);
  }
  // Long scenarios go first; within both groups the order stays as registered.
  std::ranges::stable_partition(scenarios, [](auto* scenario) { return scenario->start.isLong; });
  auto reports =
      timedRuns > 0 ? timeScenarios(scenarios, arguments[1], options, timedRuns) : playScenarios(scenarios, arguments[1], options);
  // Only a tour without named scenarios is checked for coverage.
  bool isComplete = !wanted.empty() || checkCoverage(reports);
  writeSummary(reports, arguments[1]);
  return isComplete && std::ranges::all_of(reports, [](auto& report) { return report.faults.empty(); }) ? 0 : 1;
}
