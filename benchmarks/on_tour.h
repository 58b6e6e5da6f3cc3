#pragma once
// Measures scenarios of the tour, which plays the game by taps: with the whole client, every frame drawn, and a hero of the trial server.
// screenshot() takes no picture here: it ends a measurement, and the next one begins.
#include <vector>

#include "tour/kit/journal.h"
#include "tour/kit/stage.h"

constexpr int RUNS_PER_SCENARIO = 3;  // the cost of a frame is the lowest of all runs

// Times the frames of the scenarios, and prints the values that each scenario has measured itself. If a scenario fails, so does ./bench.
std::vector<tour::Report> timeScenarioFrames(const std::vector<const tour::Scenario*>& scenarios, const tour::Options& options,
                                             int runs = RUNS_PER_SCENARIO);
double slowestFrameMs(const std::vector<tour::Report>& reports);
