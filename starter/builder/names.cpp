/*
 * Collects picture names in one map, from quoted strings in the code and from a list whose braces
 * unfold into many names.
 */
#include "builder/names.h"

#include <cstdio>
#include <regex>
#include <sstream>

static std::vector<std::string> choices(const std::string& inBraces) {
  std::vector<std::string> all;
  int from, to;
  if (std::sscanf(inBraces.c_str(), "%d..%d", &from, &to) == 2) {
    for (int i = from; i <= to; ++i) all.push_back(std::to_string(i));
    return all;
  }
  std::istringstream in(inBraces);
  for (std::string one; std::getline(in, one, ',');) all.push_back(one);
  return all;
}

std::vector<std::string> unfold(const std::string& text) {
  // Only the first pair of braces is opened here. The recursion on the rest gives the
  // combinations, so "{a,b}{1..2}" becomes a1, a2, b1, b2.
  const size_t open = text.find('{'), close = text.find('}', open);
  if (open == text.npos || close == text.npos) return {text};
  std::vector<std::string> all;
  for (auto& choice : choices(text.substr(open + 1, close - open - 1)))
    for (auto& rest : unfold(text.substr(close + 1))) all.push_back(text.substr(0, open) + choice + rest);
  return all;
}

void wantFromCode(const fs::path& sources, Wanted& wanted) {
  static const std::regex picture(R"re("([A-Za-z0-9][A-Za-z0-9_/]*\.(png|jpg))")re");
  for (auto& file : filesIn(sources, ".h .cpp")) {
    const std::string text = read(file);
    // try_emplace keeps a size that the list has given, while the list overwrites, so the two
    // sources can be read in either order.
    for (std::sregex_iterator found(text.begin(), text.end(), picture), end; found != end; ++found) wanted.try_emplace((*found)[1]);
  }
}

void wantFromList(const fs::path& list, Wanted& wanted) {
  std::istringstream in(read(list));
  for (std::string line; std::getline(in, line);) {
    std::istringstream words(line.substr(0, line.find('#')));
    std::string name;
    art::Size size;
    char by;
    if (!(words >> name)) continue;
    // A size that is only half there, such as "40x", is dropped whole.
    if (!(words >> size.w >> by >> size.h)) size = {};
    for (auto& one : unfold(name)) wanted[one] = size;
  }
}
