#pragma once
// Benches that are legs of the tour: the whole client, a hero of the trial server, and every frame drawn.
#include <vector>

#include "tour/kit/journal.h"
#include "tour/kit/stage.h"

constexpr int TIMED_RUNS = 3;  // each frame counts with the cheapest of them

// Also prints the figures that the legs have told in their last run. A leg that fails says so, and is a fault.
std::vector<tour::Report> timeOnTour(const std::vector<const tour::Leg*>& legs, const tour::Options& options, int runs = TIMED_RUNS);
double slowestFrame(const std::vector<tour::Report>& reports);
