#pragma once
// Writes the tour's reports: tour.txt and index.html.
#include <filesystem>
#include <string>
#include <vector>

#include "tour/kit/journal.h"

namespace tour {

void clearPictures(const std::filesystem::path& folder);  // creates the folder, and removes the pictures and the log of an earlier tour
std::string describeResult(const Report& report);         // a line with the result, followed by the faults
// Writes both reports, and prints how much of the game the tour has shown.
void writeSummary(const std::vector<Report>& reports, const std::filesystem::path& folder);
// Whether the tour has shown every layout and sent or received every message, except for the excused ones. Prints what is missing. Needs
// the reports of all scenarios.
bool checkCoverage(const std::vector<Report>& reports);

}  // namespace tour
