#pragma once
// Checks that a screen is easy to read and to touch. A text needs 16 points and a contrast of 4.5 to its background, a touch area 40 points
// in each direction, and no notice may lie on a text of a window. What is excused is listed in tour/excused.txt, as "layout/name".
#include <filesystem>
#include <string>

namespace tour {

void checkComfort(const std::string& screenshot, const std::filesystem::path& picture);  // checks the current screen

}  // namespace tour
