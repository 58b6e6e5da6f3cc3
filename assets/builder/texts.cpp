/*
 * Converts files of "key = text" lines into the files that the client reads. `entriesOf` does the
 * parsing for all three: a joined text pack, a file of descriptions and the lists of random names.
 * Its map is sorted by key, which also sets the order in the output.
 */
#include "builder/texts.h"

#include <map>
#include <regex>
#include <sstream>

#include "core/texts.h"
#include "engine/base/bytes.h"

static std::string trimmed(const std::string& text) {
  size_t from = text.find_first_not_of(" \t\r");
  return from == text.npos ? "" : text.substr(from, text.find_last_not_of(" \t\r") + 1 - from);
}

static std::map<std::string, std::string> entriesOf(const std::vector<fs::path>& files) {
  std::map<std::string, std::string> entries, fileOfKey;
  for (auto& file : files) {
    std::istringstream in(readFile(file));
    int number = 0;
    for (std::string line; std::getline(in, line);) {
      ++number;
      // Only a # in the first column marks a remark.
      if (trimmed(line).empty() || line[0] == '#') continue;
      size_t equals = line.find('=');
      std::string where = "line " + std::to_string(number) + ": ";
      if (equals == line.npos) fail(file, where + "neither \"key = text\" nor a remark that begins with #");
      // Splits at the first "=", so the text itself may contain more of them.
      std::string key = trimmed(line.substr(0, equals));
      auto [first, isNew] = fileOfKey.try_emplace(key, file.filename().string());
      // The first definition of a key wins; later ones only cause a warning.
      if (isNew) entries[key] = trimmed(line.substr(equals + 1));
      else warn(file, where + key + " is already defined in " + first->second);
    }
  }
  return entries;
}

void makeTexts(const fs::path& sources, const fs::path& pack) {
  std::string lines;
  for (auto& [key, text] : entriesOf(findFiles(sources, ".txt"))) lines += key + "=" + text + "\n";
  writeIfChanged(pack, lines);
}

void makeDescriptions(const fs::path& source, const fs::path& target) {
  // Matches a backslash followed by the letter n, as written in the source.
  std::regex lineBreak(R"(\\n)");
  DescriptionFile file;
  for (auto& [id, text] : entriesOf({source})) file.entries.push_back({id, std::regex_replace(text, lineBreak, "\n")});
  writeIfChanged(target, ByteWriter().record(file).bytes());
}

void makeRandomNames(const fs::path& source, const fs::path& target) {
  auto entries = entriesOf({source});
  std::string lists = "-";  // the client does not use the first list
  // A missing key adds an empty list, so the others keep their positions.
  for (const char* list : {"women.family", "women.given", "men.family", "men.given"}) lists += "#" + entries[list];
  writeIfChanged(target, ByteWriter().text(lists).bytes());
}
