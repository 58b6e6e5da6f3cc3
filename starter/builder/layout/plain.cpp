#include <algorithm>
#include <cmath>

#include "builder/layout/node.h"

namespace layout {

namespace {

// Keys that the builder evaluates. All others are passed on to the engine as they are.
constexpr std::string_view described[] = {"look",  "kind",  "row",     "column",  "grid",  "free",   "parts", "pin",  "at",   "shift",
                                          "inset", "pad",   "gap",     "columns", "align", "ink",    "grow",  "w",    "h",    "size",
                                          "back",  "lines", "caption", "over",    "name",  "colour", "text",  "font", "slice"};
bool isDescribed(std::string_view key) { return std::ranges::find(described, key) != std::end(described); }

// A position, measured from the top left of the screen.
struct Point {
  double x, y;
};

// Rounds to halves, and writes whole numbers without a decimal point.
Json number(double value) {
  const double rounded = std::round(value * 2) / 2;
  return rounded == std::floor(rounded) ? Json(int(rounded)) : Json(rounded);
}
Json pair(double a, double b) { return {number(a), number(b)}; }

std::string colour(const std::string& name) {
  static constexpr std::pair<const char*, const char*> palette[] = {
      {"ivory", "#F6EBD3"},      {"walnut", "#4A3423"},     {"jade", "#276151"},        {"gold", "#D9A441"},
      {"vermilion", "#A52E1C"},  {"ink", "#33261C"},        {"night", "#1B2430"},       {"azure", "#4A86B8"},
      {"violet", "#8E5FB0"},     {"leaf", "#7DA453"},       {"clay", "#70492C"},        {"stone", "#B5AC9C"},
      {"brightGold", "#FFD274"}, {"brightLeaf", "#C9EC9C"}, {"brightAzure", "#97CBF6"}, {"brightVermilion", "#FF9C84"}};
  for (auto& [known, value] : palette)
    if (name == known) return value;
  return name;
}

// Writes the size of a picture if it differs from the natural one. The picture is then stretched in its middle.
void picture(Json& out, const std::string& name, double w, double h) {
  const PictureFacts facts = factsOf(name);
  if (std::lround(w) == facts.w && std::lround(h) == facts.h) return;
  out["size"] = pair(w, h);
  if (!facts.slice.empty()) out["slice"] = facts.slice;
}

void label(Json& out, const Node& n) {
  const std::string text = n.keys.value("text", "");
  const double align = n.anchor().w;
  out["font"] = number(n.font);
  out["colour"] = colour(n.keys.value("colour", n.kind == "rim" && n.ink == "ink" ? "ivory" : n.ink));
  if (align > 0) out["align"] = align < 1 ? "centre" : "right";
  const bool wraps = n.keys.value("lines", 1) > 1 || textWidth(text, n.font) > n.rect.w + 1;
  if (wraps) out["box"] = pair(n.rect.w, 0);
  if (align != .5) out["anchor"] = {align, .5};
  if (!text.empty()) out["text"] = text;
}

struct Writer {
  // Adds a node to `siblings`, its parent's children. `from` is the parent's position.
  void add(const Node& n, Point from, Json& siblings) const {
    if (n.kind == "space") return;
    if (n.says("back") && backIsSibling(n)) back(n, from, siblings);
    if (mereArrangement(n)) return inside(n, from, siblings);
    siblings.push_back(whole(n, from));
  }

  Json whole(const Node& n, Point from) const {
    const Size anchor = n.anchor();
    const Rect r = n.flow == Flow::None ? inner(n) : n.rect;
    const Point place{r.x + r.w * anchor.w, r.y + r.h * (1 - anchor.h)};
    Json out = {{"kind", n.kind}};
    if (!n.name.empty()) out["name"] = n.name;
    const Json at = pair(place.x - from.x, from.y - place.y);
    if (at != Json{0, 0}) out["at"] = at;
    for (auto& [key, value] : n.keys.items())
      if (!isDescribed(key)) out[key] = value;
    if (n.isLabel()) label(out, n);
    else if (n.says("frame") || n.says("file")) picture(out, n.keys.value("frame", n.keys.value("file", "")), r.w, r.h);
    else if (r.w > 0 || r.h > 0) out["size"] = pair(r.w, r.h);  // without a size, the node takes that of the picture that the client sets
    if (!n.isLabel()) {
      if (n.says("colour")) out["colour"] = colour(n.keys["colour"]);
      if (n.says("font")) out["font"] = number(n.font);
      if (n.says("text") && !n.says("caption")) out["text"] = n.keys["text"];
      if (n.says("gap") && n.kind == "list") out["gap"] = number(n.gap);
    }
    Json children = Json::array();
    if (n.says("caption")) children.push_back(caption(n));
    inside(n, place, children);
    if (!children.empty()) out["children"] = children;
    return out;
  }

 private:
  // Whether the node only arranges its children, so that they can belong to its parent instead.
  static bool mereArrangement(const Node& n) {
    if (n.flow == Flow::None || n.kind != "layout" || !n.name.empty()) return false;
    for (auto& [key, value] : n.keys.items())
      if (key == "colour" || !isDescribed(key)) return false;
    return true;
  }
  static Rect inner(const Node& n) {
    return {n.rect.x + n.pad.left, n.rect.y + n.pad.top, n.rect.w - n.pad.left - n.pad.right, n.rect.h - n.pad.top - n.pad.bottom};
  }
  void inside(const Node& n, Point place, Json& children) const {
    if (n.says("back") && !backIsSibling(n)) back(n, place, children);
    for (const Node& part : n.parts)
      if (!part.keys.value("over", false)) add(part, place, children);
    for (size_t i = 0; i < n.children.size(); ++i) {
      const Node &child = n.children[i], *next = i + 1 < n.children.size() ? &n.children[i + 1] : nullptr;
      add(child, place, children);
      // Extends the touch area, so that a tap on the caption toggles the check box, too.
      if (child.kind == "check" && n.flow == Flow::Row && next && next->isLabel())
        children.back()["reach"] = number(next->rect.x + next->rect.w - child.rect.x - child.rect.w);
    }
    for (const Node& part : n.parts)
      if (part.keys.value("over", false)) add(part, place, children);
  }
  // Whether the background must be drawn by a sibling: the children of a list are its rows, and a child of a bar would cover its filling.
  static bool backIsSibling(const Node& n) { return n.flow == Flow::None || n.kind == "bar"; }
  static void back(const Node& n, Point from, Json& siblings) {
    Json out = {
        {"kind", "image"}, {"frame", n.keys["back"]}, {"at", pair(n.rect.x + n.rect.w / 2 - from.x, from.y - n.rect.y - n.rect.h / 2)}};
    picture(out, n.keys["back"], n.rect.w, n.rect.h);
    siblings.push_back(out);
  }
  // Returns the label in the middle of a button that shows its text. The text has an outline unless the button sets the key "ink".
  static Json caption(const Node& n) {
    Json out = {{"kind", n.says("ink") ? "label" : "rim"},
                {"name", n.keys["caption"]},
                {"at", {0, 1}},
                {"font", number(std::max(16., std::round(n.rect.h * .42)))}};
    out["colour"] = colour(n.keys.value("ink", "ivory"));
    if (n.says("text")) out["text"] = n.keys["text"];
    return out;
  }
};

}  // namespace

Json plain(const Node& root) { return Writer{}.whole(root, {0, root.rect.h}); }

}  // namespace layout
