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

}  // namespace tour
