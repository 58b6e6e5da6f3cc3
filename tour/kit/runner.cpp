/*
 * Plays each scenario in a forked process and turns what it leaves behind into a Report. The child
 * redirects its output to a log, writes the journal and exits. The parent keeps the running
 * children by process number, waits for any of them to end, reads its journal and adds a fault if
 * the status is not zero. With interruptions, the newcomer is played first and its traces are
 * loaded before the other scenarios are forked, so that these inherit them in memory.
 */
#include "tour/kit/runner.h"

#include <sys/prctl.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <cstdio>
#include <map>
#include <thread>

#include "engine/scene/node.h"
#include "tour/kit/interruptions.h"
#include "tour/kit/summary.h"
#include "tour/tour.h"

namespace tour {
namespace {

constexpr rlim_t MAX_PROCESSOR_SECONDS = 1200;  // a scenario that needs more is considered to hang
constexpr double TABLE_LOADING_SECONDS = 4;     // always the same, so that each scenario begins at the same game time
constexpr const char* LOG_FILE_NAME = "log.txt";

// The Stage lives only within this function, so the game has ended when it returns. An aborted
// scenario returns normally, because the journal already holds its fault.
void play(const Scenario& scenario, const Options& options) {
  Stage theStage(options, scenario.start);
  try {
    if (!scenario.start.atSplash) {
      tap("splash");
      waitSeconds(TABLE_LOADING_SECONDS);
      logIn(HERO, scenario.start);
      // The result is dropped, so that loading and login do not count towards the first screenshot
      // of the scenario.
      theStage.takeFrameCosts();
    }
    scenario.play();
    waitSeconds(0.2);  // until the server has received the last request
  } catch (const ScenarioAborted&) {}
}

[[noreturn]] void playInChildProcess(const Scenario& scenario, const std::filesystem::path& folder, const Options& options) {
  prctl(PR_SET_PDEATHSIG, SIGKILL);
  // Only the soft limit is set: 1200 seconds, or 12000 if every frame is drawn. Exceeding it
  // raises SIGXCPU, which describeCrash() reports as a hang. The hard limit stays infinite, so
  // that the monkey test can lift the soft one.
  rlimit limit{MAX_PROCESSOR_SECONDS * (options.drawsEveryFrame ? 10 : 1), RLIM_INFINITY};
  setrlimit(RLIMIT_CPU, &limit);
  if (!std::freopen((folder / LOG_FILE_NAME).c_str(), "a", stdout)) std::exit(1);
  dup2(STDOUT_FILENO, STDERR_FILENO);
  journal::begin(folder);
  play(scenario, options);
  // Has to come after play(), which destroys the Stage. Nodes that still exist then are held by
  // something that outlived the game.
  if (Node::existingCount() > 0) journal::reportFault(formatText("%s nodes are still held when the game has ended", Node::existingCount()));
  // Unlike _exit(), this runs the exit handlers, among them the leak check of a sanitizer if one
  // is built in.
  std::exit(0);
}

void readReport(Report& report, const std::filesystem::path& folder, int status, const rusage& used, bool printsOnlyFaults) {
  report.read(folder);
  // Processor time of the child, not time on the clock: 12.5 seconds in the program and 1.25 in
  // the system give 13.75.
  report.seconds = static_cast<double>(used.ru_utime.tv_sec + used.ru_stime.tv_sec) +
                   static_cast<double>(used.ru_utime.tv_usec + used.ru_stime.tv_usec) / 1e6;
  if (status != 0) report.faults.push_back(describeCrash(folder / LOG_FILE_NAME, status));
  if (!printsOnlyFaults || !report.faults.empty()) std::fputs(describeResult(report).c_str(), stdout);
}

using RunningScenarios = std::map<pid_t, Report*>;  // by their processes

void startScenario(const Scenario& scenario, const std::filesystem::path& folder, const Options& options, Report& report,
                   RunningScenarios& running) {
  report.scenario = &scenario;
  clearPictures(folder / scenario.name);
  std::fflush(stdout);
  pid_t child = fork();
  // Never returns in the child, so the lines below run only in the parent.
  if (child == 0) playInChildProcess(scenario, folder / scenario.name, options);
  if (child < 0) report.faults.push_back("no process could be started");
  else running[child] = &report;
}

void waitForEndOfScenario(const std::filesystem::path& folder, const Options& options, RunningScenarios& running) {
  int status = 0;
  rusage used{};
  // Gives an empty handle if the process is not in the map or waiting has failed.
  auto ended = running.extract(wait4(-1, &status, 0, &used));
  if (!ended) return;
  Report& report = *ended.mapped();
  readReport(report, folder / report.scenario->name, status, used, !options.takesPictures || report.scenario == &Newcomer::SCENARIO);
}

std::vector<Report> playNewcomer(const std::filesystem::path& folder, Options options) {
  // Also keeps playScenarios() from calling this function again without end.
  options.interruptions = Options::Interruptions::none;
  options.drawsOnlyPictures = true;
  return playScenarios({&Newcomer::SCENARIO}, folder, options);
}

}  // namespace

std::vector<Report> playScenarios(const std::vector<const Scenario*>& scenarios, const std::filesystem::path& folder,
                                  const Options& options) {
  if (options.interruptions != Options::Interruptions::none) {
    auto first = playNewcomer(folder, options);
    // If the newcomer has failed, its report is returned alone and none of the requested scenarios
    // is played.
    if (!first[0].faults.empty()) return first;
    Newcomer::loadTraces(folder / Newcomer::SCENARIO.name);
  }
  // Gets its full size at once, because the running scenarios hold pointers to its elements, which
  // growing would invalidate.
  std::vector<Report> reports(scenarios.size());
  RunningScenarios running;
  // Starts a scenario only when fewer are running than the machine has processors. That number may
  // be given as 0 if it is unknown, so at least one is allowed.
  for (size_t i = 0; i < scenarios.size(); ++i) {
    while (running.size() >= std::max(1u, std::thread::hardware_concurrency())) waitForEndOfScenario(folder, options, running);
    startScenario(*scenarios[i], folder, options, reports[i], running);
  }
  while (!running.empty()) waitForEndOfScenario(folder, options, running);
  return reports;
}

std::vector<Report> timeScenarios(const std::vector<const Scenario*>& scenarios, const std::filesystem::path& folder, Options options,
                                  int runs) {
  options.drawsEveryFrame = true;
  options.takesPictures = false;
  options.interruptions = Options::Interruptions::none;
  auto reports = playScenarios(scenarios, folder, options);
  for (int run = 1; run < runs; ++run) {
    auto repeated = playScenarios(scenarios, folder, options);
    for (size_t scenario = 0; scenario < reports.size(); ++scenario) {
      auto &lowest = reports[scenario].screenshots, &measured = repeated[scenario].screenshots;
      // Screenshots are matched by their order. A run that was aborted early may have fewer, so
      // only those present in both are compared.
      for (size_t i = 0; i < std::min(lowest.size(), measured.size()); ++i) lowest[i].costs.keepLowerCosts(measured[i].costs);
      auto& faults = repeated[scenario].faults;
      // Faults of all runs are kept, so one that occurs in three runs is listed three times.
      reports[scenario].faults.insert(reports[scenario].faults.end(), faults.begin(), faults.end());
    }
  }
  return reports;
}

}  // namespace tour
