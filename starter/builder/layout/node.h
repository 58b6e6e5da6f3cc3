#pragma once
// One thing of a described screen: first read and dressed (describe.cpp), then measured and placed (arrange.cpp), then written in the
// engine's plain form (plain.cpp). Places count from the top left here and from the lower left in the engine.
#include <nlohmann/json.hpp>
#include <string>
#include <vector>

#include "builder/files.h"

namespace layout {

using Json = nlohmann::ordered_json;
Json readJson(const fs::path& file);  // may hold comments; a mistake stops the build and is told with its line

struct Size {
  double w = 0, h = 0;
};
struct Rect {
  double x = 0, y = 0, w = 0, h = 0;
};
struct Edges {
  double left = 0, top = 0, right = 0, bottom = 0;
};

enum class Flow { None, Free, Row, Column, Grid };

struct Node {
  Json keys;                                            // all that was said about it: own words over those of its look
  std::string name, kind, align = "left", ink = "ink";  // align and ink are handed down
  Flow flow = Flow::None;
  std::vector<Node> parts, children;  // parts belong to the look: pinned, the first ones behind the children
  Edges pad;
  double gap = 8, font = 18, growX = 0, growY = 0;
  Size natural;
  Rect rect;

  // The point of the rectangle, from its lower left, at which the engine places a thing and from which it counts the children.
  Size anchor() const;
  bool isLabel() const { return kind == "label" || kind == "rim"; }
  bool pinned() const { return keys.contains("pin") || keys.contains("at"); }
  bool says(const char* key) const { return keys.contains(key); }
};

// Pictures, for their natural size and their stretchable middle. The builder asks the drawing program.
struct PictureFacts {
  int w, h;
  std::vector<int> slice;
};
PictureFacts factsOf(const std::string& picture);

class Looks {  // of starter/layouts/looks.json
 public:
  explicit Looks(const fs::path& file);
  Json dressed(Json keys, const fs::path& asker) const;  // the keys of its look, by "look" or by its name, under its own

 private:
  Json look(const std::string& name, const fs::path& asker) const;
  fs::path file_;
  Json names_, looks_;
};

Node describe(const Json& source, const Looks& looks, const fs::path& file);
void arrange(Node& root);
std::vector<std::string> tooWide(const Node& n);  // what sticks out of its row, column or grid
Json plain(const Node& root);                     // what the engine reads
double textWidth(std::string_view text, double font);

}  // namespace layout
