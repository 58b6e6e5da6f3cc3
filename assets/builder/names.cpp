/*
 * Fills one map of wanted pictures from string literals in code and from the lines of a list. The
 * two differ on a name that is already in the map: a literal leaves its size alone, while a list
 * line replaces it. A listed size therefore survives either order of calls.
 */
#include "builder/names.h"

#include <cstdio>
#include <regex>
#include <sstream>

static std::vector<std::string> choicesInBraces(const std::string& inBraces) {
  std::vector<std::string> choices;
  int from, to;
  // A descending range such as 3..1 gives no choices, so the whole name then expands to nothing.
  if (std::sscanf(inBraces.c_str(), "%d..%d", &from, &to) == 2) {
    for (int i = from; i <= to; ++i) choices.push_back(std::to_string(i));
    return choices;
  }
  std::istringstream in(inBraces);
  for (std::string choice; std::getline(in, choice, ',');) choices.push_back(choice);
  return choices;
}

std::vector<std::string> expandBraces(const std::string& text) {
  size_t open = text.find('{');
  size_t close = text.find('}', open);
  if (open == text.npos || close == text.npos) return {text};
  std::vector<std::string> expanded;
  // The recursion expands the text after the first braces: "{a,b}{1..2}" gives a1, a2, b1, b2.
  for (auto& choice : choicesInBraces(text.substr(open + 1, close - open - 1)))
    for (auto& expandedRest : expandBraces(text.substr(close + 1))) expanded.push_back(text.substr(0, open) + choice + expandedRest);
  return expanded;
}

void addPicturesFromCode(const fs::path& sources, WantedPictures& wanted) {
  static const std::regex picture(R"re("([A-Za-z0-9][A-Za-z0-9_/]*\.(png|jpg))")re");
  for (auto& file : findFiles(sources, ".h .cpp")) {
    std::string text = readFile(file);
    for (std::sregex_iterator match(text.begin(), text.end(), picture), end; match != end; ++match) wanted.try_emplace((*match)[1]);
  }
}

void addPicturesFromList(const fs::path& list, WantedPictures& wanted) {
  std::istringstream in(readFile(list));
  for (std::string line; std::getline(in, line);) {
    std::istringstream words(line.substr(0, line.find('#')));
    std::string name;
    art::Size size;
    char by;
    if (!(words >> name)) continue;
    // A failed read may have filled a part of the size, so it is reset to empty.
    if (!(words >> size.w >> by >> size.h)) size = {};
    for (auto& expandedName : expandBraces(name)) wanted[expandedName] = size;
  }
}
