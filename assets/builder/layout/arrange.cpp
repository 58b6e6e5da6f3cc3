/*
 * Computes rectangles for a tree of layout nodes in two passes. measure() goes from the leaves up
 * and stores in each node its natural size and its willingness to grow. arrangeIn() then goes from
 * the root down, gives each node its rectangle and divides the inside among the children, so it
 * relies on the results of the first pass. Pinned children and parts are placed relative to the
 * parent's rectangle and take no room from the flowing ones. findOverflows() reads the finished
 * rectangles and must therefore run after arrange().
 */
#include <algorithm>
#include <cmath>

#include "builder/layout/node.h"

namespace layout {

// Estimates the width of the widest line of a UTF-8 text. Continuation bytes add nothing, so a
// three-byte character counts once. With font 20, "ab" is 22.4 wide, which is rounded up to 23.
double textWidth(std::string_view text, double font) {
  double widest = 0, width = 0;
  for (size_t i = 0; i < text.size(); ++i) {
    auto c = static_cast<unsigned char>(text[i]);
    if (c == '\n') width = 0;
    else if (c < 0x80) width += font * .56;
    else if (c >= 0xE0) width += font;  // the first byte of a Chinese character
    widest = std::max(widest, width);
  }
  return std::ceil(widest);
}

namespace {

constexpr double EMPTY_LABEL_CHARACTERS = 6;  // width of a label without a text, in characters
constexpr double LINE_HEIGHT = 1.25;

Size sizeOfLabel(const Node& n) {
  std::string text = n.keys.value("text", "");
  // The key "lines" is a minimum: a text with more line breaks still gets all its lines.
  double lines = std::max(n.keys.value("lines", 1.), 1. + static_cast<double>(std::count(text.begin(), text.end(), '\n')));
  return {text.empty() ? EMPTY_LABEL_CHARACTERS * n.font : textWidth(text, n.font), std::ceil(lines * n.font * LINE_HEIGHT)};
}

Size sizeOfPicture(const Node& n) {
  std::string picture = n.keys.value("frame", n.keys.value("file", ""));
  if (picture.empty()) return {};
  PictureFacts facts = pictureFacts(picture);
  return {static_cast<double>(facts.w), static_cast<double>(facts.h)};
}

bool isSpace(const Node& n) { return n.kind == "space"; }

// Returns the children that take part in the arrangement, which are all but the pinned ones.
std::vector<Node*> flowingChildren(Node& n) {
  std::vector<Node*> flowing;
  for (Node& child : n.children)
    if (!child.isPinned()) flowing.push_back(&child);
  return flowing;
}

int columnsOf(const Node& n) { return std::max(1, n.keys.value("columns", 4)); }

// Adds lengths along a row or column and takes the maximum across it. For the other flows both are
// maxima, which for a grid is the size of one cell.
Size sizeOfContent(Node& n) {
  std::vector<Node*> children = flowingChildren(n);
  double gaps = n.gap * std::max(0., static_cast<double>(children.size()) - 1);
  Size size;
  for (const Node* child : children) {
    size.w = n.flow == Flow::Row ? size.w + child->natural.w : std::max(size.w, child->natural.w);
    size.h = n.flow == Flow::Column ? size.h + child->natural.h : std::max(size.h, child->natural.h);
  }
  if (n.flow == Flow::Row) size.w += gaps;
  if (n.flow == Flow::Column) size.h += gaps;
  if (n.flow == Flow::Grid) {
    // Six children of 50 by 50 with gap 10 in 4 columns fill 2 rows, which gives 230 by 110.
    double columns = std::min(columnsOf(n), static_cast<int>(children.size()));
    double rows = std::ceil(static_cast<double>(children.size()) / columnsOf(n));
    size = {columns * (size.w + n.gap) - n.gap, rows * (size.h + n.gap) - n.gap};
  }
  return size;
}

// Children come first, because the size and growth of a container derive from theirs. The keys are
// applied last and in this order, so that explicit sizes override both content and growth.
void measure(Node& n) {
  for (Node& part : n.parts) measure(part);
  for (Node& child : n.children) {
    measure(child);
    if (child.isPinned()) continue;
    bool space = isSpace(child);  // a space grows only along its row or column
    if (!space || n.flow == Flow::Row) n.growX = std::max(n.growX, child.growX);
    if (!space || n.flow == Flow::Column) n.growY = std::max(n.growY, child.growY);
  }
  if (n.isLabel()) n.natural = sizeOfLabel(n);
  else n.natural = n.flow == Flow::None ? sizeOfPicture(n) : sizeOfContent(n);
  n.natural.w += n.pad.left + n.pad.right;
  n.natural.h += n.pad.top + n.pad.bottom;
  // Replaces what was inherited from the children, so 0 stops a container from growing.
  if (n.hasKey("grow")) n.growX = n.growY = n.keys["grow"];
  Json size = n.keys.value("size", Json::array());
  // Assigned after the padding was added, so an explicit size includes the padding.
  if (size.size() == 2) {
    n.natural = {size[0], size[1]};
    n.growX = n.growY = 0;
  }
  // Percentages are strings and are left to lengthOf(), since the parent's size is unknown in this
  // pass.
  if (n.hasKey("w") && n.keys["w"].is_number()) {
    n.natural.w = n.keys["w"];
    n.growX = 0;
  }
  if (n.hasKey("h") && n.keys["h"].is_number()) {
    n.natural.h = n.keys["h"];
    n.growY = 0;
  }
}

// Returns the part of the spare room that goes to the left of the content. Names other than these
// two, "spread" included, give 0.
double share(const std::string& align) {
  if (align == "centre") return .5;
  return align == "right" ? 1 : 0;
}

void arrangeIn(Node& n, Rect rect);

// Distributes the length `room` along a row or column: each child gets its natural length, and those that grow share the rest.
template <class Length, class Grow, class Put>
void distribute(const std::vector<Node*>& children, double room, double gap, double align, bool spread, Length length, Grow grow, Put put) {
  double used = gap * (static_cast<double>(children.size()) - 1), weight = 0;
  for (const Node* child : children) {
    used += length(*child);
    weight += grow(*child);
  }
  // If the room is too small, the children keep their natural lengths and run past the end.
  double spare = std::max(0., room - used);
  // Spreading also puts space before the first child and after the last. Two children of 20 in a
  // room of 100 without a gap leave 60, so `between` is 20 and they start at 20 and 60.
  double between = weight <= 0 && spread ? spare / static_cast<double>(children.size() + 1) : 0;
  double at = spread ? between : spare * align;
  if (weight > 0) at = 0;
  for (Node* child : children) {
    // With 60 to spare, children that grow by 1 and 2 get 20 and 40 more.
    double size = length(*child) + (weight > 0 ? spare * grow(*child) / weight : 0);
    put(*child, at, size);
    at += size + gap + between;
  }
}

void arrangeFlowing(Node& n, Rect in) {
  std::vector<Node*> children = flowingChildren(n);
  bool spread = n.align == "spread";
  if (n.flow == Flow::Row)
    distribute(
        children, in.w, n.gap, share(n.align), spread, [](auto& c) { return c.natural.w; }, [](auto& c) { return c.growX; },
        [&](Node& c, double x, double w) {
          // Containers and children that grow upwards fill the height of the row, unless a key
          // sets their height. Others keep their natural height, at most that of the row, and are
          // centred.
          bool full = c.flow != Flow::None || c.growY > 0;
          double h = full && !c.hasKey("h") && !c.hasKey("size") ? in.h : std::min(in.h, c.natural.h);
          arrangeIn(c, {in.x + x, in.y + (in.h - h) / 2, w, h});
        });
  if (n.flow == Flow::Column)
    distribute(
        children, in.h, n.gap, 0, false, [](auto& c) { return c.natural.h; }, [](auto& c) { return c.growY; },
        [&](Node& c, double y, double h) {
          // Here labels fill the width as well, unless a key sets it.
          bool full = c.flow != Flow::None || c.growX > 0 || c.isLabel();
          double w = full && !c.hasKey("w") && !c.hasKey("size") ? in.w : std::min(in.w, c.natural.w);
          arrangeIn(c, {in.x + (in.w - w) * share(n.align == "spread" ? "centre" : n.align), in.y + y, w, h});
        });
  if (n.flow == Flow::Grid) {
    Size cell;
    // All cells are as large as the widest and the highest child require.
    for (const Node* child : children) cell = {std::max(cell.w, child->natural.w), std::max(cell.h, child->natural.h)};
    int columns = columnsOf(n);
    double wide = std::min(columns, static_cast<int>(children.size())) * (cell.w + n.gap) - n.gap;
    // A grid wider than its room starts at the left edge, whatever the alignment.
    double left = std::max(0., in.w - wide) * share(n.align);
    for (size_t i = 0; i < children.size(); ++i)
      arrangeIn(*children[i], {in.x + left + static_cast<int>(i) % columns * (cell.w + n.gap),
                               in.y + static_cast<int>(i) / columns * (cell.h + n.gap), cell.w, cell.h});
  }
}

// Returns the length for a key such as "w": "60%", which means 60% of `parentLength`. Without such a key, returns the natural length.
double lengthOf(const Node& n, const char* key, double parentLength, double natural) {
  if (!n.hasKey(key) || !n.keys[key].is_string()) return natural;
  // atof() stops at the percent sign, so "60%" of 250 gives 150.
  return std::round(parentLength * std::atof(n.keys[key].get<std::string>().c_str()) / 100);
}

// `pin` names an edge or a corner ("top right"), the "centre" or "fill". `shift` moves the child from there to the right and upwards.
// `at` is how far the child's anchor is to the right of the parent's anchor and above it.
void arrangePinned(Node& n, const Node& parent) {
  Rect in = parent.rect;
  if (n.hasKey("at")) {
    Size from = parent.anchor(), to = n.anchor();
    // Rectangles count y downwards but anchors and "at" count upwards, hence 1 - h. In a parent of
    // 200 by 100 at the origin, with both anchors in the middle, "at" [10, 20] is the point (110,
    // 30), so a child of 40 by 20 starts at (90, 20).
    double x = in.x + in.w * from.w + static_cast<double>(n.keys["at"][0]);
    double y = in.y + in.h * (1 - from.h) - static_cast<double>(n.keys["at"][1]);
    return arrangeIn(n, {x - n.natural.w * to.w, y - n.natural.h * (1 - to.h), n.natural.w, n.natural.h});
  }
  std::string pin = n.keys["pin"];
  auto has = [&](const char* word) { return pin.find(word) != pin.npos; };
  // The inset is listed as left, top, right, bottom and shrinks the parent's rectangle before
  // pinning.
  Json shift = n.keys.value("shift", Json::array({0, 0})), inset = n.keys.value("inset", Json::array({0, 0, 0, 0}));
  in = {in.x + static_cast<double>(inset[0]), in.y + static_cast<double>(inset[1]),
        in.w - static_cast<double>(inset[0]) - static_cast<double>(inset[2]),
        in.h - static_cast<double>(inset[1]) - static_cast<double>(inset[3])};
  // Filling ignores the child's own size and its shift.
  if (has("fill")) return arrangeIn(n, in);
  double w = lengthOf(n, "w", in.w, n.natural.w), h = lengthOf(n, "h", in.h, n.natural.h);
  auto shareBetween = [&](const char* begin, const char* end) {
    // A direction the pin doesn't name is centred: "right" alone gives x = 1 and y = .5.
    if (has(begin)) return 0.;
    return has(end) ? 1 : .5;
  };
  double x = shareBetween("left", "right"), y = shareBetween("top", "bottom");
  arrangeIn(n, {std::round(in.x + (in.w - w) * x + static_cast<double>(shift[0])),
                std::round(in.y + (in.h - h) * y - static_cast<double>(shift[1])), w, h});
}

void arrangeIn(Node& n, Rect rect) {
  // Must be set first, because arrangePinned() reads the parent's rectangle. Pinned nodes refer to
  // the whole of it, flowing ones to the area inside the padding.
  n.rect = rect;
  for (Node& part : n.parts) arrangePinned(part, n);
  for (Node& child : n.children)
    if (child.isPinned()) arrangePinned(child, n);
  arrangeFlowing(n, {rect.x + n.pad.left, rect.y + n.pad.top, rect.w - n.pad.left - n.pad.right, rect.h - n.pad.top - n.pad.bottom});
}

}  // namespace

Size Node::anchor() const {
  if (hasKey("anchor")) return {keys["anchor"][0], keys["anchor"][1]};
  // A label's anchor follows its alignment, so "right" anchors it at its right edge.
  if (isLabel()) return {share(align), .5};
  for (const char* middle : {"image", "sprite", "button", "check", "bar"})
    if (kind == middle) return {.5, .5};
  return kind == "atlas" ? Size{0, .5} : Size{0, 0};
}

void arrange(Node& root) {
  measure(root);
  arrangeIn(root, {0, 0, root.natural.w, root.natural.h});
}

// Checks only the right edge, and rounds up, so an excess of .2 is reported as 1 point. Labels
// with neither text nor width are skipped because their width is an assumption, but their children
// are still visited.
std::vector<std::string> findOverflows(const Node& n) {
  double edge = n.rect.x + n.rect.w - n.pad.right;
  std::vector<std::string> overflows;
  for (const Node& child : n.children) {
    double over = std::ceil(child.rect.x + child.rect.w - edge);
    bool guessed = child.isLabel() && !child.hasKey("text") && !child.hasKey("w");
    if (over > 0 && !guessed && !child.isPinned() && n.flow != Flow::Free)
      overflows.push_back("\"" + child.name + "\" reaches " + std::to_string(static_cast<int>(over)) +
                          " points beyond the right edge of \"" + n.name + "\"");
    std::ranges::move(findOverflows(child), std::back_inserter(overflows));
  }
  return overflows;
}

}  // namespace layout
