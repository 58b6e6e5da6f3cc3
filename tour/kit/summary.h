#pragma once
// Writes the tour's reports: tour.txt and index.html.
#include <filesystem>
#include <string>
#include <vector>

#include "tour/kit/journal.h"

namespace tour {

void clearPictures(const std::filesystem::path& folder);  // creates the folder, and removes the pictures and the log of an earlier tour
std::string outcome(const Report& report);                // one line, followed by the faults
// Also prints how much of the game was shown.
void writeSummary(const std::vector<Report>& reports, const std::filesystem::path& folder);
// For the reports of all legs: whether every layout was shown and every message sent or received, except those that are excused. Prints the
// others.
bool leavesNothingOut(const std::vector<Report>& reports);

}  // namespace tour
