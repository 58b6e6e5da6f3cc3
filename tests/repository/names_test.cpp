// Two classes must not have the same name, because the linker would silently mix their functions.
#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <map>
#include <sstream>

#include "engine/base/find.h"

namespace {

// isalnum() is undefined for negative values, hence the cast. The colon keeps a name like
// Outer::Inner in one piece.
bool isNamePart(char letter) { return std::isalnum(static_cast<unsigned char>(letter)) || letter == '_' || letter == ':'; }

// Gives "Place" for "struct Place {" and "struct ", and nothing if the line begins otherwise.
std::string nameAfter(const std::string& line, std::string_view word) {
  if (!line.starts_with(word)) return "";
  auto from = line.begin() + std::ssize(word);
  return {from, std::find_if_not(from, line.end(), isNamePart)};
}

// Returns the names with their namespaces. This relies on the format of the sources: only what belongs to a class or function is indented.
std::vector<std::string> classesDefinedIn(std::istream& in) {
  // `spaces` is a stack of the open outer blocks: the name of a namespace, "" for an unnamed one,
  // and "{" for anything else.
  std::vector<std::string> classes, spaces;
  for (std::string line; std::getline(in, line);) {
    // Remarks and trailing spaces must go first, because the checks below look at the end of the
    // line.
    line = line.substr(0, line.find("//"));
    line.erase(line.find_last_not_of(' ') + 1);
    if (line.starts_with("namespace") && line.ends_with('{')) spaces.push_back(nameAfter(line, "namespace "));
    else if (line.ends_with('{') && line[0] != ' ') spaces.push_back("{");
    // A line can begin with only one of the two words, so at least one part is empty.
    std::string name = nameAfter(line, "class ") + nameAfter(line, "struct ");
    bool onlyDeclared = line.ends_with(name + ";"), special = line.find(name + "<") != line.npos;
    // A class in an unnamed namespace belongs to its file alone, so its name may recur elsewhere.
    if (!name.empty() && !onlyDeclared && !special && !contains(spaces, "")) {
      for (auto space = spaces.rbegin(); space != spaces.rend(); ++space)
        if (*space != "{") name = *space + "::" + name;
      classes.push_back(name);
    }
    if (line.starts_with('}') && !line.ends_with('{') && !spaces.empty()) spaces.pop_back();
  }
  return classes;
}

}  // namespace

TEST(Names, AreDifferentForAllClasses) {
  std::map<std::string, std::string> files;
  for (const char* root : {"src", "sandbox", "tour"})
    for (auto& entry : std::filesystem::recursive_directory_iterator(root)) {
      if (entry.path().extension() != ".h" && entry.path().extension() != ".cpp") continue;
      std::ifstream in(entry.path());
      for (auto& name : classesDefinedIn(in)) {
        // emplace() keeps an existing entry, so `first` still names the file of the earlier
        // definition.
        auto [first, isNew] = files.emplace(name, entry.path());
        EXPECT_TRUE(isNew) << name << " is defined in " << first->second << " and in " << entry.path()
                           << ": rename one, or put it into an unnamed namespace";
      }
    }
  // Without this, the test would also pass if the scan found no classes at all.
  EXPECT_TRUE(files.contains("Node"));
}
