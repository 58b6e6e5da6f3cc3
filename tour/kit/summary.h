#pragma once
// Writes the tour's reports: tour.txt and index.html.
#include <filesystem>
#include <string>
#include <vector>

#include "tour/kit/journal.h"

namespace tour {

void clearPictures(const std::filesystem::path& folder);  // of an earlier tour, and its log; makes the folder
std::string outcome(const Report& report);                // one line, and the faults
// Also prints how much of the game was shown.
void writeSummary(const std::vector<Report>& reports, const std::filesystem::path& folder);
// For the reports of all legs: every layout was shown and every message spoken, or is excused. Prints what is not.
bool leavesNothingOut(const std::vector<Report>& reports);

}  // namespace tour
