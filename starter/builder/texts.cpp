/*
 * Reads "key = text" lines into a sorted map and writes it in three forms: plain lines, records
 * with binary lengths, and one string of name lists. One parser serves all three, so remarks,
 * trimming and repeated keys follow the same rules in each. Nothing is written before the whole
 * input is parsed.
 */
#include "builder/texts.h"

#include <iostream>
#include <map>
#include <sstream>

static std::string trimmed(const std::string& text) {
  const size_t from = text.find_first_not_of(" \t\r");
  return from == text.npos ? "" : text.substr(from, text.find_last_not_of(" \t\r") + 1 - from);
}

static std::map<std::string, std::string> texts(const std::vector<fs::path>& files) {
  std::map<std::string, std::string> all, files_;
  for (auto& file : files) {
    std::istringstream in(read(file));
    int number = 0;
    for (std::string line; std::getline(in, line);) {
      ++number;
      // A remark needs its # in the very first column; after a space it would be read as a key.
      if (trimmed(line).empty() || line[0] == '#') continue;
      // Only the first equals sign separates, so the text may contain others.
      const size_t equals = line.find('=');
      const std::string where = "line " + std::to_string(number) + ": ";
      if (equals == line.npos) fail(file, where + "neither \"key = text\" nor a remark that begins with #");
      const std::string key = trimmed(line.substr(0, equals));
      auto [first, isNew] = files_.try_emplace(key, file.filename().string());
      if (isNew) all[key] = trimmed(line.substr(equals + 1));
      else std::cerr << file.string() << ": " << where << key << " stands already in " << first->second << "\n";
    }
  }
  return all;
}

void makeTexts(const fs::path& sources, const fs::path& pack) {
  std::string all;
  for (auto& [key, text] : texts(filesIn(sources, ".txt"))) all += key + "=" + text + "\n";
  write(pack, all);
}

// Writes the lowest byte first: 300 in two bytes becomes 44, then 1.
static void number(std::string& out, size_t value, int bytes) { for (int i = 0; i < bytes; ++i) out += char(value >> 8 * i & 255); }

void makeDescriptions(const fs::path& source, const fs::path& target) {
  const auto all = texts({source});
  std::string out;
  // The count of entries comes first, then each id and text, each behind its length in bytes. The
  // ids are sorted as strings, so "10" comes before "9".
  number(out, all.size(), 4);
  for (auto& [id, text] : all)
    for (const std::string* part : {&id, &text}) number(out, part->size(), 2), out += *part;
  write(target, out);
}

void makeRandomNames(const fs::path& source, const fs::path& target) {
  auto all = texts({source});
  std::string lists = "-";                                  // nobody uses the first one
  // A list that the source lacks leaves an empty section, so the others keep their positions.
  for (const char* list : {"women.family", "women.given", "men.family", "men.given"}) lists += "#" + all[list];
  std::string out;
  number(out, lists.size(), 2);
  write(target, out + lists);
}
