/*
 * Runs each layout source through describe, arrange and toEngineFormat, then writes the result and
 * collects its pictures. Pictures are taken from the converted form, where looks are already
 * merged in and sizes are final. The conversion itself calls pictureFacts to compare sizes.
 */
#include "builder/layouts.h"

#include <algorithm>

#include "builder/layout/node.h"
#include "engine/base/find.h"

namespace layout {

PictureFacts pictureFacts(const std::string& picture) {
  static std::map<std::string, PictureFacts> known;
  // One lookup both finds a known picture and reserves the entry for a new one, so that each name
  // is drawn once.
  auto [found, isNew] = known.try_emplace(picture);
  if (isNew) {
    art::Picture drawn = art::drawPicture(picture);
    art::Slice s = drawn.slice();
    found->second = {drawn.width(), drawn.height(), s.w > 0 ? std::vector{s.x, s.y, s.w, s.h} : std::vector<int>()};
  }
  return found->second;
}

}  // namespace layout

using layout::Json;

static void addPicturesOfNode(const Json& node, WantedPictures& wanted) {
  for (const char* key : {"frame", "on"})
    if (node.contains(key)) wanted.try_emplace(node[key]);
  if (node.contains("cells")) wanted.try_emplace(node["cells"][0]);
  if (node.contains("file")) {
    art::Size& size = wanted[node["file"]];
    // If several nodes give a size for the same file, the last one read counts.
    if (node.contains("size")) size = {node["size"][0], node["size"][1]};
  }
  if (node.contains("children"))
    for (auto& child : node["children"]) addPicturesOfNode(child, wanted);
}

// Writes a line for each node and indents its children, because people read these files when something is in the wrong place.
static std::string formatNode(Json node, const std::string& indent = "") {
  Json children = node.value("children", Json::array());
  node.erase("children");
  std::string text = indent + node.dump();
  if (children.empty()) return text;
  // Reopens the object by turning its closing brace into a comma; "]}" after the last child closes
  // list and object. This needs at least one other key in the node, which "kind" provides.
  text.back() = ',';
  text += " \"children\": [\n";
  for (auto& child : children) text += formatNode(child, indent + "  ") + (&child == &children.back() ? "]}" : ",\n");
  return text;
}

std::vector<std::string> makeLayouts(const fs::path& sources, const fs::path& ui, WantedPictures& wanted) {
  layout::Looks looks(sources / "looks.json");
  std::vector<std::string> fileNames;
  for (auto& file : findFiles(sources, ".json")) {
    if (file.filename() == "looks.json") continue;
    layout::Node root = layout::describe(layout::readJson(file), looks, file);
    layout::arrange(root);
    for (auto& overflow : layout::findOverflows(root)) warn(file, overflow);
    Json plain = layout::toEngineFormat(root);
    addPicturesOfNode(plain, wanted);
    fileNames.push_back(file.stem().string() + ".ExportJson");
    // The name was just added, so a count of 2 means a second source. Both write to the same path,
    // and the later one remains.
    if (std::ranges::count(fileNames, fileNames.back()) > 1) warn(file, "another folder has a layout of this name, too");
    writeIfChanged(ui / fileNames.back(), formatNode(plain) + "\n");
  }
  // Must follow the loop: until fileNames is complete, files of layouts not yet handled would be
  // deleted.
  for (auto& file : findFiles(ui, ".ExportJson"))
    if (!contains(fileNames, file.filename().string())) fs::remove(file);  // its source has been deleted
  return fileNames;
}
