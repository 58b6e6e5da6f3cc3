#include <algorithm>
#include <cmath>

#include "builder/layout/node.h"
#include "engine/base/find.h"

namespace layout {

namespace {

// Keys that the builder evaluates. All others are passed on to the engine as they are.
constexpr std::string_view BUILDER_KEYS[] = {"look",  "kind",  "row",     "column",  "grid",  "free",   "parts", "pin",  "at",   "shift",
                                             "inset", "pad",   "gap",     "columns", "align", "ink",    "grow",  "w",    "h",    "size",
                                             "back",  "lines", "caption", "over",    "name",  "colour", "text",  "font", "slice"};
bool isBuilderKey(std::string_view key) { return contains(BUILDER_KEYS, key); }

// A position, measured from the top left of the screen.
struct Point {
  double x, y;
};

// Rounds to halves, and writes whole numbers without a decimal point.
Json roundedNumber(double value) {
  double rounded = std::round(value * 2) / 2;
  return rounded == std::floor(rounded) ? Json(static_cast<int>(rounded)) : Json(rounded);
}
Json pair(double a, double b) { return {roundedNumber(a), roundedNumber(b)}; }

std::string colourCode(const std::string& name) {
  static constexpr std::pair<const char*, const char*> PALETTE[] = {
      {"ivory", "#F6EBD3"},      {"walnut", "#4A3423"},     {"jade", "#276151"},        {"gold", "#D9A441"},
      {"vermilion", "#A52E1C"},  {"ink", "#33261C"},        {"night", "#1B2430"},       {"azure", "#4A86B8"},
      {"violet", "#8E5FB0"},     {"leaf", "#7DA453"},       {"clay", "#70492C"},        {"stone", "#B5AC9C"},
      {"brightGold", "#FFD274"}, {"brightLeaf", "#C9EC9C"}, {"brightAzure", "#97CBF6"}, {"brightVermilion", "#FF9C84"}};
  for (auto& [known, value] : PALETTE)
    if (name == known) return value;
  return name;
}

// Writes the size of a picture if it differs from the natural one. The picture is then stretched in its middle.
void addPictureSize(Json& out, const std::string& name, double w, double h) {
  PictureFacts facts = pictureFacts(name);
  if (std::lround(w) == facts.w && std::lround(h) == facts.h) return;
  out["size"] = pair(w, h);
  if (!facts.slice.empty()) out["slice"] = facts.slice;
}

void addLabelKeys(Json& out, const Node& n) {
  std::string text = n.keys.value("text", "");
  double align = n.anchor().w;
  out["font"] = roundedNumber(n.font);
  out["colour"] = colourCode(n.keys.value("colour", n.kind == "rim" && n.ink == "ink" ? "ivory" : n.ink));
  if (align > 0) out["align"] = align < 1 ? "centre" : "right";
  bool wraps = n.keys.value("lines", 1) > 1 || textWidth(text, n.font) > n.rect.w + 1;
  if (wraps) out["box"] = pair(n.rect.w, 0);
  if (align != .5) out["anchor"] = {align, .5};
  if (!text.empty()) out["text"] = text;
}

struct Writer {
  // Adds a node to `siblings`, its parent's children. `from` is the parent's position.
  void add(const Node& n, Point from, Json& siblings) const {
    if (n.kind == "space") return;
    if (n.hasKey("back") && needsBackgroundSibling(n)) addBackground(n, from, siblings);
    if (onlyArranges(n)) return addContent(n, from, siblings);
    siblings.push_back(convertNode(n, from));
  }

  Json convertNode(const Node& n, Point from) const {
    Size anchor = n.anchor();
    Rect r = n.flow == Flow::None ? contentRect(n) : n.rect;
    Point position{r.x + r.w * anchor.w, r.y + r.h * (1 - anchor.h)};
    Json out = {{"kind", n.kind}};
    if (!n.name.empty()) out["name"] = n.name;
    Json at = pair(position.x - from.x, from.y - position.y);
    if (at != Json{0, 0}) out["at"] = at;
    for (auto& [key, value] : n.keys.items())
      if (!isBuilderKey(key)) out[key] = value;
    if (n.isLabel()) addLabelKeys(out, n);
    else if (n.hasKey("frame") || n.hasKey("file")) addPictureSize(out, n.keys.value("frame", n.keys.value("file", "")), r.w, r.h);
    else if (r.w > 0 || r.h > 0) out["size"] = pair(r.w, r.h);  // without a size, the node takes that of the picture that the client sets
    if (!n.isLabel()) {
      if (n.hasKey("colour")) out["colour"] = colourCode(n.keys["colour"]);
      if (n.hasKey("font")) out["font"] = roundedNumber(n.font);
      if (n.hasKey("text") && !n.hasKey("caption")) out["text"] = n.keys["text"];
      if (n.hasKey("gap") && n.kind == "list") out["gap"] = roundedNumber(n.gap);
    }
    Json children = Json::array();
    if (n.hasKey("caption")) children.push_back(convertCaption(n));
    addContent(n, position, children);
    if (!children.empty()) out["children"] = children;
    return out;
  }

 private:
  // Whether the node only arranges its children, so that they can belong to its parent instead.
  static bool onlyArranges(const Node& n) {
    if (n.flow == Flow::None || n.kind != "layout" || !n.name.empty()) return false;
    for (auto& [key, value] : n.keys.items())
      if (key == "colour" || !isBuilderKey(key)) return false;
    return true;
  }
  static Rect contentRect(const Node& n) {
    return {n.rect.x + n.pad.left, n.rect.y + n.pad.top, n.rect.w - n.pad.left - n.pad.right, n.rect.h - n.pad.top - n.pad.bottom};
  }
  void addContent(const Node& n, Point position, Json& children) const {
    if (n.hasKey("back") && !needsBackgroundSibling(n)) addBackground(n, position, children);
    for (const Node& part : n.parts)
      if (!part.keys.value("over", false)) add(part, position, children);
    for (size_t i = 0; i < n.children.size(); ++i) {
      const Node &child = n.children[i], *next = i + 1 < n.children.size() ? &n.children[i + 1] : nullptr;
      add(child, position, children);
      // Extends the touch area, so that a tap on the caption toggles the check box, too.
      if (child.kind == "check" && n.flow == Flow::Row && next && next->isLabel())
        children.back()["reach"] = roundedNumber(next->rect.x + next->rect.w - child.rect.x - child.rect.w);
    }
    for (const Node& part : n.parts)
      if (part.keys.value("over", false)) add(part, position, children);
  }
  // Whether the background must be drawn by a sibling: the children of a list are its rows, and a child of a bar would cover its filling.
  static bool needsBackgroundSibling(const Node& n) { return n.flow == Flow::None || n.kind == "bar"; }
  static void addBackground(const Node& n, Point from, Json& siblings) {
    Json out = {
        {"kind", "image"}, {"frame", n.keys["back"]}, {"at", pair(n.rect.x + n.rect.w / 2 - from.x, from.y - n.rect.y - n.rect.h / 2)}};
    addPictureSize(out, n.keys["back"], n.rect.w, n.rect.h);
    siblings.push_back(out);
  }
  // Returns the label in the middle of a button that shows its text. The text has an outline unless the button sets the key "ink".
  static Json convertCaption(const Node& n) {
    Json out = {{"kind", n.hasKey("ink") ? "label" : "rim"},
                {"name", n.keys["caption"]},
                {"at", {0, 1}},
                {"font", roundedNumber(std::max(16., std::round(n.rect.h * .42)))}};
    out["colour"] = colourCode(n.keys.value("ink", "ivory"));
    if (n.hasKey("text")) out["text"] = n.keys["text"];
    return out;
  }
};

}  // namespace

Json toEngineFormat(const Node& root) { return Writer{}.convertNode(root, {0, root.rect.h}); }

}  // namespace layout
