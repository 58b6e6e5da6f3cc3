#pragma once
// A node of a layout. It is read and given its style (describe.cpp), measured and placed (arrange.cpp), and written in the engine's format
// (plain.cpp). Positions count from the top left here, and from the lower left in the engine.
#include <nlohmann/json.hpp>
#include <string>
#include <vector>

#include "builder/files.h"

namespace layout {

using Json = nlohmann::ordered_json;
Json readJson(const fs::path& file);  // the file may contain comments; a syntax error stops the build with its line number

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
  Json keys;                                            // the keys of the node's style ("look") and its own, which take precedence
  std::string name, kind, align = "left", ink = "ink";  // children inherit align and ink
  Flow flow = Flow::None;
  std::vector<Node> parts, children;  // parts: added by the style at fixed positions, behind the children unless their key "over" is set
  Edges pad;
  double gap = 8, font = 18, growX = 0, growY = 0;
  Size natural;
  Rect rect;

  // The point of the node that lies at its position and is the origin for its children: {0, 0} is the lower left corner, {1, 1} the upper
  // right one.
  Size anchor() const;
  bool isLabel() const { return kind == "label" || kind == "rim"; }
  bool isPinned() const { return keys.contains("pin") || keys.contains("at"); }
  bool hasKey(const char* key) const { return keys.contains(key); }
};

// Natural size and stretchable middle of a picture. The builder draws the picture once to find them.
struct PictureFacts {
  int w, h;
  std::vector<int> slice;
};
PictureFacts pictureFacts(const std::string& picture);

// The named styles in assets/layouts/looks.json.
class Looks {
 public:
  explicit Looks(const fs::path& file);
  Json withStyle(Json keys, const fs::path& asker) const;  // adds the keys of the style, which the key "look" or the node's name determines

 private:
  Json look(const std::string& name, const fs::path& asker) const;
  fs::path file_;
  Json names_, looks_;
};

Node describe(const Json& source, const Looks& looks, const fs::path& file);
void arrange(Node& root);
std::vector<std::string> findOverflows(const Node& n);  // reports children that reach beyond the right edge of their parent
Json toEngineFormat(const Node& root);                  // returns the node in the engine's format
double textWidth(std::string_view text, double font);

}  // namespace layout
