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
#include "tour/kit/cuts.h"
#include "tour/kit/summary.h"
#include "tour/tour.h"

namespace tour {
namespace {

constexpr rlim_t MAX_PROCESSOR_SECONDS = 1200;  // a scenario that needs more is considered to hang
constexpr double TABLE_LOADING_SECONDS = 4;     // always the same, so that each scenario begins at the same game time
constexpr const char* LOG_FILE_NAME = "log.txt";

void play(const Leg& leg, const Options& options) {
  Stage theStage(options, leg.start);
  try {
    if (!leg.start.atSplash) {
      tap("splash");
      waitSeconds(TABLE_LOADING_SECONDS);
      logIn(HERO, leg.start);
      theStage.takeFrameCosts();
    }
    leg.play();
    waitSeconds(0.2);  // until the server has received the last request
  } catch (const LegAborted&) {}
}

[[noreturn]] void playInChildProcess(const Leg& leg, const std::filesystem::path& folder, const Options& options) {
  prctl(PR_SET_PDEATHSIG, SIGKILL);
  rlimit limit{MAX_PROCESSOR_SECONDS * (options.drawsEveryFrame ? 10 : 1), RLIM_INFINITY};
  setrlimit(RLIMIT_CPU, &limit);
  if (!std::freopen((folder / LOG_FILE_NAME).c_str(), "a", stdout)) std::exit(1);
  dup2(STDOUT_FILENO, STDERR_FILENO);
  journal::begin(folder);
  play(leg, options);
  if (Node::existingCount() > 0) journal::reportFault(formatText("%s nodes are still held when the game has ended", Node::existingCount()));
  std::exit(0);
}

void readReport(Report& report, const std::filesystem::path& folder, int status, const rusage& used, bool printsOnlyFaults) {
  report.read(folder);
  report.seconds = static_cast<double>(used.ru_utime.tv_sec + used.ru_stime.tv_sec) +
                   static_cast<double>(used.ru_utime.tv_usec + used.ru_stime.tv_usec) / 1e6;
  if (status != 0) report.faults.push_back(describeCrash(folder / LOG_FILE_NAME, status));
  if (!printsOnlyFaults || !report.faults.empty()) std::fputs(describeResult(report).c_str(), stdout);
}

}  // namespace

std::vector<Report> playLegs(const std::vector<const Leg*>& legs, const std::filesystem::path& folder, const Options& options) {
  if (options.cuts != Options::Cuts::none) {
    Options plain = options;
    plain.cuts = Options::Cuts::none;
    plain.drawsOnlyPictures = true;
    auto first = playLegs({&Newcomer::LEG}, folder, plain);
    if (!first[0].faults.empty()) return first;
    Newcomer::loadTraces(folder / Newcomer::LEG.name);
  }
  std::vector<Report> reports(legs.size());
  std::map<pid_t, Report*> running;
  for (size_t next = 0; next < legs.size() || !running.empty();) {
    if (next < legs.size() && running.size() < std::max(1u, std::thread::hardware_concurrency())) {
      const Leg& leg = *legs[next];
      reports[next].leg = &leg;
      clearPictures(folder / leg.name);
      std::fflush(stdout);
      pid_t child = fork();
      if (child == 0) playInChildProcess(leg, folder / leg.name, options);
      if (child < 0) reports[next].faults.push_back("no process could be started");
      else running[child] = &reports[next];
      ++next;
      continue;
    }
    int status = 0;
    rusage used{};
    if (auto ended = running.extract(wait4(-1, &status, 0, &used))) {
      Report& report = *ended.mapped();
      readReport(report, folder / report.leg->name, status, used, !options.takesPictures || report.leg == &Newcomer::LEG);
    }
  }
  return reports;
}

std::vector<Report> timeLegs(const std::vector<const Leg*>& legs, const std::filesystem::path& folder, Options options, int runs) {
  options.drawsEveryFrame = true;
  options.takesPictures = false;
  options.cuts = Options::Cuts::none;
  auto reports = playLegs(legs, folder, options);
  for (int run = 1; run < runs; ++run) {
    auto repeated = playLegs(legs, folder, options);
    for (size_t leg = 0; leg < reports.size(); ++leg) {
      auto &lowest = reports[leg].stations, &measured = repeated[leg].stations;
      for (size_t i = 0; i < std::min(lowest.size(), measured.size()); ++i) lowest[i].costs.keepLowerCosts(measured[i].costs);
      auto& faults = repeated[leg].faults;
      reports[leg].faults.insert(reports[leg].faults.end(), faults.begin(), faults.end());
    }
  }
  return reports;
}

}  // namespace tour
