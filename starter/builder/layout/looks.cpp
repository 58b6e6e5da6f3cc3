/*
 * Merges what a screen says about a thing with the look it asks for, its own words winning. The
 * constructor loads names and looks; `dressed` picks a look, lets `look` resolve what that builds
 * on, then fills in the parts before joining all.
 */
#include "builder/layout/node.h"

namespace layout {

static int lower(char letter) { return std::tolower(static_cast<unsigned char>(letter)); }

// "*" stands for any characters. Upper and lower case are the same.
static bool fits(std::string_view pattern, std::string_view name) {
  if (pattern.empty()) return name.empty();
  if (pattern[0] == '*') return fits(pattern.substr(1), name) || (!name.empty() && fits(pattern, name.substr(1)));
  return !name.empty() && lower(pattern[0]) == lower(name[0]) && fits(pattern.substr(1), name.substr(1));
}

Json readJson(const fs::path& file) {
  try {
    // A missing file reads as "", which is no JSON, so it fails here too.
    return Json::parse(read(file), nullptr, true, true);
  } catch (const Json::parse_error& error) { fail(file, error.what()); }
}

Looks::Looks(const fs::path& file) : file_(file) {
  const Json all = readJson(file);
  if (!all.contains("names") || !all.contains("looks")) fail(file, "needs \"names\" and \"looks\"");
  names_ = all["names"];
  looks_ = all["looks"];
}

Json Looks::look(const std::string& name, const fs::path& asker) const {
  if (!looks_.contains(name)) fail(asker, "there is no look \"" + name + "\"");
  Json keys = looks_[name];
  if (!keys.contains("look")) return keys;
  // {look: b, w: 5} over b = {w: 3, h: 2} gives w 5, h 2. A missing base is blamed on the looks
  // file.
  Json below = look(keys["look"], file_);
  keys.erase("look");
  below.update(keys, true);
  return below;
}

Json Looks::dressed(Json keys, const fs::path& asker) const {
  std::string wanted = keys.value("look", "");
  const std::string name = keys.value("name", "");
  const bool arranges = keys.contains("row") || keys.contains("column") || keys.contains("grid") || keys.contains("free");
  // The first fitting pattern wins, in the order of the file, which ordered_json keeps.
  if (wanted.empty() && !keys.contains("kind") && !arranges)
    for (auto& [pattern, look] : names_.items())
      if (wanted.empty() && fits(pattern, name)) wanted = look;
  if (wanted.empty()) return keys;
  Json all = look(wanted, asker);
  Json parts = all.value("parts", Json::object());
  all.erase("parts");
  for (auto& [part, its] : parts.items()) {  // a key such as "title" sets the text or the keys of the part with this name
    if (!keys.contains(part)) continue;
    const Json said = keys[part];
    // Otherwise the update below would make it a key of the thing itself.
    keys.erase(part);
    if (said.is_string()) its["text"] = said;
    else if (said.is_object()) its.update(said, true);
    else its = nullptr;  // "title": false leaves the part out
  }
  // The look's w and h would else stay beside the thing's own size.
  if (keys.contains("size")) all.erase("w"), all.erase("h");
  all.update(keys, true);
  if (!parts.empty()) all["parts"] = parts;
  // Only the first @ is replaced: "icon_@" with the name "sword" becomes "icon_sword".
  if (std::string frame = all.value("frame", ""); frame.find('@') != frame.npos) all["frame"] = frame.replace(frame.find('@'), 1, name);
  return all;
}

}  // namespace layout
