#include "builder/pictures.h"

#include <algorithm>
#include <iostream>

#include "builder/png.h"
#include "builder/sheet.h"

// Whether the client loads this picture as a file of its own, by its path.
static bool isFile(std::string_view name) {
  for (std::string_view folder : {"res/", "outPic/", "headIcons/", "npchead/", "number/ui_number", "flash"})
    if (name.starts_with(folder)) return true;
  return false;
}
static bool isFrame(std::string_view name) { return !isFile(name) || name.starts_with("headIcons/"); }

// Whether this name is only the end of a path that the client composes. If so, `wanted` also contains the whole path, which begins with
// "res/", and the picture is drawn only for that path.
static bool isDrawnByFullPath(const std::string& name, const WantedPictures& wanted) {
  return name.find('/') == name.npos && std::any_of(wanted.begin(), wanted.end(), [&](auto& entry) {
           return entry.first.starts_with("res/") && entry.first.ends_with("/" + name);
         });
}

static void makeFiles(const WantedPictures& wanted, bool drawsAll, const fs::path& res, const fs::path& ui) {
  std::vector<std::pair<fs::path, WantedPictures::const_iterator>> missing;
  for (auto picture = wanted.begin(); picture != wanted.end(); ++picture) {
    const std::string& name = picture->first;
    if (!isFile(name) || isDrawnByFullPath(name, wanted)) continue;
    fs::path file = name.starts_with("res/") ? res / name.substr(4) : ui / name;
    if (drawsAll || !fs::exists(file)) missing.emplace_back(file, picture);
  }
  runInParallel(missing.size(), [&](size_t i) {
    writeIfChanged(missing[i].first, encodePng(art::drawPicture(missing[i].second->first, missing[i].second->second)));
  });
  if (!missing.empty()) std::cout << "drew " << missing.size() << " files\n";
}

std::vector<std::string> makePictures(const WantedPictures& wanted, const fs::path& drawingSources, const fs::path& res,
                                      const fs::path& ui) {
  uint64_t sourceHash = hashOfFiles(drawingSources, ".h .cpp");
  Stamp files(res / "files.stamp", sourceHash);
  makeFiles(wanted, files.startIfChanged(), res, ui);
  files.save();

  std::vector<std::string> frames;
  uint64_t hash = sourceHash;
  for (auto& [name, size] : wanted)
    if (isFrame(name) && !isDrawnByFullPath(name, wanted)) {
      frames.push_back(name);
      hash = hashOf(name + "\n", hash);
    }
  auto sheet = [](int number) { return "ui" + std::to_string(number) + ".json"; };
  Stamp stamp(res / "sheets.stamp", hash);
  if (stamp.startIfChanged()) {
    std::vector<SheetPart> parts(frames.size(), {"", art::Picture(1, 1)});
    runInParallel(frames.size(), [&](size_t i) { parts[i] = {frames[i], art::drawPicture(frames[i])}; });
    int number = 1;
    for (; !parts.empty(); ++number) writeSheet(parts, ui / sheet(number));
    while (fs::remove(ui / sheet(number))) ++number;  // removes the surplus sheets of an earlier build that had more pictures
    std::cout << "packed " << frames.size() << " pictures\n";
    stamp.save();
  }
  std::vector<std::string> sheets;
  for (int number = 1; fs::exists(ui / sheet(number)); ++number) sheets.push_back(sheet(number));
  return sheets;
}
