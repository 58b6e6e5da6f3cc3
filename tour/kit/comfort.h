#pragma once
// Is the screen made for thumbs and tired eyes? A text needs 16 points and a contrast of 4.5 to its ground, what takes touches 40
// points each way, and no notice lies on a text of a window. What stays below is named in tour/exceptions.txt, as "layout/name".
#include <filesystem>
#include <string>

namespace tour {

void checkComfort(const std::string& station, const std::filesystem::path& picture);  // of the screen as it is now

}  // namespace tour
