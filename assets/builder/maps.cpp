#include "builder/maps.h"

#include <iostream>
#include <memory>
#include <set>
#include <sstream>

#include "builder/png.h"
#include "builder/table.h"
#include "data/static/world/map_file.h"
#include "engine/base/bytes.h"
#include "pictures/world/land.h"

namespace {

constexpr int TILE_SIZE = 512;

// Returns the text of a map. If it has a line such as "like 82 ~v =a", this line becomes the cells of map 82, with v for ~ and a for =.
std::string readMapText(const fs::path& file) {
  std::string text;
  std::istringstream in(readFile(file));
  for (std::string line; std::getline(in, line);) {
    std::istringstream words(line);
    std::string first, model;
    if (words >> first && first == "like" && words >> model) {
      line = readMapText(file.parent_path() / (model + ".txt"));
      std::map<char, char> replacements;
      for (std::string pair; words >> pair;) {
        if (pair.size() != 2) fail(file, "no pair of letters: " + pair);
        replacements[pair[0]] = pair[1];
      }
      for (char& letter : line)
        if (auto found = replacements.find(letter); found != replacements.end()) letter = found->second;
    }
    text += line + "\n";
  }
  return text;
}

// Reads a drawn map: a letter for each cell, and optionally a line with the texts of its signs. Adds the map's name as the last sign, which
// the town shows on its arch.
art::Land readLand(const fs::path& file, const std::string& mapName) {
  std::vector<std::string> rows, signs;
  std::istringstream in(readMapText(file));
  for (std::string line; std::getline(in, line);) {
    if (line.ends_with('\r')) line.pop_back();
    if (line.empty() || line[0] == '#') continue;
    if (!line.starts_with("signs ")) {
      rows.push_back(line);
      continue;
    }
    std::istringstream words(line.substr(6));
    for (std::string sign; words >> sign;) signs.push_back(sign);
  }
  if (rows.empty()) fail(file, "has no cells");
  for (auto& row : rows) {
    if (row.size() != rows[0].size()) fail(file, "its lines are not equally long: " + row);
    for (char letter : row)
      if (!art::isLetter(letter)) fail(file, std::string("no letter of a map: ") + letter + " in " + row);
  }
  signs.push_back(mapName);
  return {rows, signs};
}

std::string encodeWalkGrid(int path, const art::Land& land) {
  MapFile map{path,
              static_cast<int>(land.width() * art::CELL_SIZE),
              static_cast<int>(land.height() * art::CELL_SIZE),
              {land.width(), land.height(), {}}};
  for (auto& row : art::walkGrid(land))
    for (char cell : row) map.grid.cells.push_back(static_cast<uint8_t>(cell - '0'));
  return ByteWriter().record(map).take();
}

}  // namespace

void makeMaps(const fs::path& sources, const fs::path& tables, const fs::path& drawingSources, const fs::path& target) {
  uint64_t sourceHash = hashOfFiles(drawingSources, ".h .cpp", EMBLEM_FILE_NAME);
  std::vector<Stamp> stamps;
  std::set<std::string> drawn;
  std::vector<std::function<void()>> jobs;  // a job for each tile, so that all processor cores are used
  for (auto& map : readTable(tables / "map.txt", {"path", "name"})) {
    fs::path file = sources / (map["path"] + ".txt"), folder = target / map["path"];
    if (!fs::exists(file) || !drawn.insert(map["path"]).second) continue;  // several maps may share a drawing
    Stamp stamp(folder / "map.stamp", hashOf(readMapText(file) + map["name"], sourceHash));
    if (!stamp.startIfChanged()) continue;
    stamps.push_back(stamp);
    auto land = std::make_shared<art::Land>(readLand(file, map["name"]));
    std::set<fs::path> tiles;
    jobs.push_back([=, path = std::stoi(map["path"])] { writeIfChanged(folder / "data.txt", encodeWalkGrid(path, *land)); });
    for (int top = 0, row = 0; top < land->height() * art::CELL_SIZE; top += TILE_SIZE, ++row)
      for (int left = 0, column = 0; left < land->width() * art::CELL_SIZE; left += TILE_SIZE, ++column) {
        std::string name = std::to_string(row) + "_" + std::to_string(column);
        tiles.insert(name);
        jobs.push_back([=] { writeIfChanged(folder / (name + ".jpg"), encodePng(art::drawLand(*land, left, top, TILE_SIZE, TILE_SIZE))); });
      }
    removeFilesExcept(folder, tiles);  // tiles from a time when the map was larger
  }
  for (auto& stamp : findFiles(target, ".stamp"))  // folders of maps that no longer exist
    if (!drawn.contains(stamp.parent_path().filename())) fs::remove_all(stamp.parent_path());
  runInParallel(jobs.size(), [&](size_t i) { jobs[i](); });
  for (auto& stamp : stamps) stamp.save();
  if (!stamps.empty()) std::cout << "drew " << stamps.size() << " maps\n";
}
