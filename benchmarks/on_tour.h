#pragma once
// For benchmarks that run legs, the parts of the tour that plays the game by taps: with the whole client, every frame drawn, and a hero of
// the trial server, where players can try everything.
#include <vector>

#include "tour/kit/journal.h"
#include "tour/kit/stage.h"

constexpr int TIMED_RUNS = 3;  // the cost of each frame is that of its cheapest run

// Also prints the values that the legs have measured in their last run. If a leg fails, ./bench ends with an error.
std::vector<tour::Report> timeOnTour(const std::vector<const tour::Leg*>& legs, const tour::Options& options, int runs = TIMED_RUNS);
double slowestFrame(const std::vector<tour::Report>& reports);
