/*
 * Plays scenarios of the tour with tour::timeScenarios() and passes on what they have measured. A
 * fault in any report marks the run as failed, but the logs are still printed and the reports
 * returned.
 */
#include "benchmarks/on_tour.h"

#include <algorithm>
#include <cstdio>
#include <fstream>

#include "benchmarks/bench.h"
#include "tour/kit/runner.h"

std::vector<tour::Report> timeScenarioFrames(const std::vector<const tour::Scenario*>& scenarios, const tour::Options& options, int runs) {
  const std::filesystem::path folder = "build/release/bench";
  auto reports = tour::timeScenarios(scenarios, folder, options, runs);
  if (std::ranges::any_of(reports, [](auto& report) { return !report.faults.empty(); })) markAsFailed();
  for (auto* scenario : scenarios) {
    std::ifstream log(folder / scenario->name / "log.txt");
    // Passes on only lines with a tab, the character that separates the columns of a result.
    for (std::string line; std::getline(log, line);)
      if (line.find('\t') != line.npos) std::puts(line.c_str());
  }
  return reports;
}

double slowestFrameMs(const std::vector<tour::Report>& reports) {
  // Stays 0 if no report has a screenshot.
  double slowest = 0;
  for (auto& report : reports)
    for (auto& screenshot : report.screenshots) slowest = std::max(slowest, screenshot.costs.slowestMs());
  return slowest;
}
