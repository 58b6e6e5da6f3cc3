#include "builder/pictures.h"

#include <algorithm>
#include <iostream>

#include "builder/png.h"
#include "builder/sheet.h"

// Whether the client loads this picture as a file of its own, by its path.
static bool isFile(std::string_view name) {
  for (const std::string_view folder : {"res/", "outPic/", "headIcons/", "npchead/", "number/ui_number", "flash"})
    if (name.starts_with(folder)) return true;
  return false;
}
static bool isFrame(std::string_view name) { return !isFile(name) || name.starts_with("headIcons/"); }

// Whether this name is only the end of a path that the client composes. If so, `wanted` also contains the whole path, which begins with
// "res/", and the picture is drawn only for that path.
static bool standsInFolder(const std::string& name, const Wanted& wanted) {
  return name.find('/') == name.npos && std::any_of(wanted.begin(), wanted.end(), [&](auto& other) {
           return other.first.starts_with("res/") && other.first.ends_with("/" + name);
         });
}

static void makeFiles(const Wanted& wanted, bool anew, const fs::path& res, const fs::path& ui) {
  std::vector<std::pair<fs::path, Wanted::const_iterator>> missing;
  for (auto one = wanted.begin(); one != wanted.end(); ++one) {
    const std::string& name = one->first;
    if (!isFile(name) || standsInFolder(name, wanted)) continue;
    const fs::path file = name.starts_with("res/") ? res / name.substr(4) : ui / name;
    if (anew || !fs::exists(file)) missing.emplace_back(file, one);
  }
  inParallel(missing.size(),
             [&](size_t i) { write(missing[i].first, png(art::draw(missing[i].second->first, missing[i].second->second))); });
  if (!missing.empty()) std::cout << "drew " << missing.size() << " files\n";
}

std::vector<std::string> makePictures(const Wanted& wanted, const fs::path& drawingSources, const fs::path& res, const fs::path& ui) {
  const uint64_t program = hashOfFiles(drawingSources, ".h .cpp");
  Stamp files(res / "files.stamp", program);
  makeFiles(wanted, files.begins(), res, ui);
  files.keep();

  std::vector<std::string> frames;
  uint64_t hash = program;
  for (auto& [name, size] : wanted)
    if (isFrame(name) && !standsInFolder(name, wanted)) frames.push_back(name), hash = hashOf(name + "\n", hash);
  const auto sheet = [](int number) { return "ui" + std::to_string(number) + ".json"; };
  Stamp stamp(res / "sheets.stamp", hash);
  if (stamp.begins()) {
    std::vector<Part> parts(frames.size(), {"", art::Picture(1, 1)});
    inParallel(frames.size(), [&](size_t i) { parts[i] = {frames[i], art::draw(frames[i])}; });
    int number = 1;
    while (!parts.empty()) writeSheet(parts, ui / sheet(number++));
    while (fs::remove(ui / sheet(number))) ++number;  // removes the surplus sheets of an earlier build that had more pictures
    std::cout << "packed " << frames.size() << " pictures\n";
    stamp.keep();
  }
  std::vector<std::string> sheets;
  for (int number = 1; fs::exists(ui / sheet(number)); ++number) sheets.push_back(sheet(number));
  return sheets;
}
