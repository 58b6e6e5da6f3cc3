/*
 * Loads the named looks and merges the fitting one into the keys of a node. withStyle picks a look
 * by key or by name pattern, look resolves the looks it builds on, and the node's own keys are
 * laid over the result.
 */
#include "builder/layout/node.h"

namespace layout {

// std::tolower is undefined for negative values, which a plain char may have.
static int lower(char letter) { return std::tolower(static_cast<unsigned char>(letter)); }

// "*" stands for any characters. Upper and lower case are the same.
static bool matchesPattern(std::string_view pattern, std::string_view name) {
  if (pattern.empty()) return name.empty();
  // The star either ends here or takes one more letter, so "btn*" matches both "btn" and "BtnOk".
  if (pattern[0] == '*') return matchesPattern(pattern.substr(1), name) || (!name.empty() && matchesPattern(pattern, name.substr(1)));
  return !name.empty() && lower(pattern[0]) == lower(name[0]) && matchesPattern(pattern.substr(1), name.substr(1));
}

Json readJson(const fs::path& file) {
  try {
    return Json::parse(readFile(file), nullptr, true, true);
  } catch (const Json::parse_error& error) { fail(file, error.what()); }
}

Looks::Looks(const fs::path& file) : file_(file) {
  Json content = readJson(file);
  if (!content.contains("names") || !content.contains("looks")) fail(file, "needs \"names\" and \"looks\"");
  names_ = content["names"];
  looks_ = content["looks"];
}

Json Looks::look(const std::string& name, const fs::path& asker) const {
  if (!looks_.contains(name)) fail(asker, "there is no look \"" + name + "\"");
  Json keys = looks_[name];
  if (!keys.contains("look")) return keys;
  // From here on, errors name the looks file, since the missing name stands there. The chain must
  // end in a look without this key.
  Json below = look(keys["look"], file_);
  keys.erase("look");
  below.update(keys, true);
  return below;
}

Json Looks::withStyle(Json keys, const fs::path& asker) const {
  std::string wanted = keys.value("look", "");
  std::string name = keys.value("name", "");
  bool arranges = keys.contains("row") || keys.contains("column") || keys.contains("grid") || keys.contains("free");
  if (wanted.empty() && !keys.contains("kind") && !arranges)
    for (auto& [pattern, look] : names_.items())
      if (wanted.empty() && matchesPattern(pattern, name)) wanted = look;
  if (wanted.empty()) return keys;
  Json styled = look(wanted, asker);
  Json parts = styled.value("parts", Json::object());
  styled.erase("parts");
  for (auto& [part, its] : parts.items()) {  // a key such as "title" sets the text or the keys of the part with this name
    if (!keys.contains(part)) continue;
    Json partSetting = keys[part];
    // Removed so that the setting of the part is not merged as a key of the node itself.
    keys.erase(part);
    if (partSetting.is_string()) its["text"] = partSetting;
    else if (partSetting.is_object()) its.update(partSetting, true);
    else its = nullptr;  // "title": false leaves the part out
  }
  // A size given by the node replaces both dimensions of the look, which would otherwise stay
  // beside it.
  if (keys.contains("size")) {
    styled.erase("w");
    styled.erase("h");
  }
  styled.update(keys, true);
  if (!parts.empty()) styled["parts"] = parts;
  // The look "icon_@" on a node named "sword" gives the frame "icon_sword". Only the first "@" is
  // replaced.
  if (std::string frame = styled.value("frame", ""); frame.find('@') != frame.npos)
    styled["frame"] = frame.replace(frame.find('@'), 1, name);
  return styled;
}

}  // namespace layout
