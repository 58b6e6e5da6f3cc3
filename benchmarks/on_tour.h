#pragma once
// For benches that are played like legs of the tour: with the whole client and a hero of the trial server, drawing every frame.
#include <vector>

#include "tour/kit/journal.h"
#include "tour/kit/stage.h"

constexpr int TIMED_RUNS = 3;  // the cost of each frame is that of its cheapest run

// Also prints the values that the legs have measured in their last run. A leg that fails counts as a fault().
std::vector<tour::Report> timeOnTour(const std::vector<const tour::Leg*>& legs, const tour::Options& options, int runs = TIMED_RUNS);
double slowestFrame(const std::vector<tour::Report>& reports);
