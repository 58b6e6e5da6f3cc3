/*
 * Builds trees of widgets from JSON layouts and keeps the parsed form, so that a layout is read
 * once and can be built many times. Layouts::make() first parses text left by parseLater(), then
 * looks for a parsed entry, then loads the file. Reader turns the JSON into ParsedWidgets, which
 * hold functions instead of values, and build() runs these: create, apply settings, add children,
 * arrange. Both maps are shared by everything here, and forget() clears a path from both. A
 * mistake inside a layout is logged and skipped; only a layout that cannot be read or parsed is
 * replaced by an empty one.
 */
#include "engine/scene/layouts.h"

#include <algorithm>
#include <charconv>
#include <map>
#include <optional>

#include "engine/base/divide.h"
#include "engine/base/find.h"
#include "engine/base/json.h"
#include "engine/base/log.h"
#include "engine/scene/edit_box.h"
#include "engine/scene/label.h"
#include "engine/scene/scroll.h"
#include "engine/scene/sprite.h"
#include "engine/services/files.h"

namespace {

// A widget of a parsed layout: how it is created, the settings that are then applied, and its children.
struct ParsedWidget {
  // Called once for each build, so whatever it captures must survive repeated use.
  std::function<Ref<Widget>()> make;
  // In the order of KEYS, whatever the order in the file.
  std::vector<std::function<void(Widget&)>> settings;
  std::vector<ParsedWidget> children;
  std::function<void(Widget&)> arrange;  // for a container: places its children after they were added
};

// --- values; nullopt = not of the expected form

constexpr float MAX_COORDINATE = 1e5f;

std::optional<float> number(const Json& value) {
  if (!value.isNumber()) return {};
  // The limit also keeps the conversion to int in integer() within range: 1e12 becomes 100000.
  return static_cast<float>(std::clamp<double>(value.asNumber(), -MAX_COORDINATE, MAX_COORDINATE));
}
std::optional<int> integer(const Json& value) {
  auto result = number(value);
  // The cast cuts off the fraction: 2.9 becomes 2, and -2.9 becomes -2.
  return result ? std::optional(static_cast<int>(*result)) : std::nullopt;
}
std::optional<int> fontSize(const Json& value) {
  auto size = integer(value);
  // A size out of range is refused, not clamped, so the widget keeps the font size it has.
  if (size && (*size < 1 || *size > 200)) return {};
  return size;
}
std::optional<bool> flag(const Json& value) { return value.kind() == Json::Kind::Flag ? std::optional(value.asFlag()) : std::nullopt; }
std::optional<std::string> text(const Json& value) { return value.isText() ? std::optional(value.asText()) : std::nullopt; }

std::optional<Point> pair(const Json& value) {
  auto x = number(value[0]), y = number(value[1]);
  // The count matters too: [1, 2, 3] is no pair, although its first two entries are numbers.
  if (value.count() != 2 || !x || !y) return {};
  return Point{*x, *y};
}
std::optional<Point> both(const Json& value) {  // one number for both directions, or two
  auto one = number(value);
  return one ? Point{*one, *one} : pair(value);
}
std::optional<Rect> rect(const Json& value) {
  auto x = number(value[0]), y = number(value[1]), w = number(value[2]), h = number(value[3]);
  if (value.count() != 4 || !x || !y || !w || !h) return {};
  return Rect{*x, *y, *w, *h};
}
std::optional<Colour> colour(const Json& value) {  // "#RRGGBB" or "#RRGGBBAA"
  std::string digits = value.isText() ? value.asText() : "";
  if (digits.size() != 7 && digits.size() != 9) return {};
  uint32_t rgba = 0;
  auto [at, error] = std::from_chars(digits.data() + 1, digits.data() + digits.size(), rgba, 16);
  // from_chars stops at the first character that is no hex digit, so "#12345G" is caught by
  // comparing where it stopped with the end.
  if (digits[0] != '#' || error != std::errc() || at != digits.data() + digits.size()) return {};
  if (digits.size() == 7) return Colour::hex(rgba);
  // For "#33261C80", the shift leaves 33261C for the colour, and the cast below keeps the lowest
  // byte, 80, as alpha.
  Colour result = Colour::hex(rgba >> 8);
  result.a = static_cast<uint8_t>(rgba);
  return result;
}

template <class Choice>
using Choices = std::initializer_list<std::pair<std::string_view, Choice>>;
template <class Choice>
std::optional<Choice> choose(const Json& value, Choices<Choice> choices) {
  // The comparison is exact, including upper and lower case. A value that is not text matches no
  // choice.
  for (auto& [name, choice] : choices)
    if (value.isText() && value.asText() == name) return choice;
  return {};
}
std::optional<Align> align(const Json& value) {
  return choose<Align>(value, {{"left", Align::Left}, {"centre", Align::Centre}, {"right", Align::Right}});
}
std::optional<Direction> direction(const Json& value) {
  return choose<Direction>(value, {{"vertical", Direction::Vertical}, {"horizontal", Direction::Horizontal}, {"both", Direction::Both}});
}

// --- settings, in the order in which they are applied

using Setting = std::function<void(Widget&)>;  // empty: the value has the wrong form

// Returns a function that calls `set` for widgets of type T. For widgets of other types, the function only logs the mistake.
template <class T, class Value, class Set>
Setting setting(const std::optional<Value>& value, Set set) {
  // A value of the wrong form is noticed here, while reading. A widget of the wrong type is
  // noticed only in the returned function, because the widget does not exist before build().
  if (!value) return {};
  // The value is copied into the function, which outlives the JSON and runs again for each build.
  return [value = *value, set](Widget& widget) {
    if (auto* fitting = dynamic_cast<T*>(&widget)) set(*fitting, value);
    else logOnce("layout " + widget.name(), "A layout sets what " + widget.name() + " has not");
  };
}

struct Key {
  std::string_view name;
  Setting (*read)(const Json& value);
};
// The order of this table is the order of application. "name" comes first so that later log
// messages can use it, and "frame" comes before "on", which passes the current picture on together
// with the second one.
constexpr Key KEYS[] = {
    {"name", [](const Json& v) { return setting<Widget>(text(v), [](Widget& w, auto& name) { w.name(name); }); }},
    {"frame", [](const Json& v) { return setting<Sprite>(text(v), [](Sprite& w, auto& name) { w.frame(name); }); }},
    {"file", [](const Json& v) { return setting<Sprite>(text(v), [](Sprite& w, auto& path) { w.file(path); }); }},
    {"on", [](const Json& v) { return setting<CheckBox>(text(v), [](CheckBox& w, auto& on) { w.frames(w.picture(), on); }); }},
    {"reach", [](const Json& v) { return setting<CheckBox>(number(v), [](CheckBox& w, float right) { w.reach(right); }); }},
    {"slice", [](const Json& v) { return setting<ImageView>(rect(v), [](ImageView& w, Rect middle) { w.slice(middle); }); }},
    {"size", [](const Json& v) { return setting<Widget>(pair(v), [](Widget& w, Point size) { w.size(size.x, size.y); }); }},
    {"box", [](const Json& v) { return setting<Label>(pair(v), [](Label& w, Point box) { w.box(box.x, box.y); }); }},
    {"text",
     [](const Json& v) {
       // Declared for Widget because the three types below have separate text setters. On a widget
       // of another type, the text is dropped without a message.
       return setting<Widget>(text(v), [](Widget& w, auto& value) {
         if (auto* label = dynamic_cast<Label*>(&w)) label->text(value);
         else if (auto* button = dynamic_cast<Button*>(&w)) button->text(value);
         else if (auto* box = dynamic_cast<EditBox*>(&w)) box->text(value);
       });
     }},
    {"font",
     [](const Json& v) {
       return setting<Widget>(fontSize(v), [](Widget& w, int size) {
         auto* label = dynamic_cast<Label*>(&w);
         // A widget that is not a label itself passes the size on to its label of this name;
         // without one, nothing happens.
         if (!label) label = w.find<Label>("btnLabel");
         if (label) label->fontSize(size);
       });
     }},
    {"align", [](const Json& v) { return setting<Label>(align(v), [](Label& w, Align side) { w.align(side); }); }},
    {"gap", [](const Json& v) { return setting<ListView>(number(v), [](ListView& w, float gap) { w.margin(gap); }); }},
    {"anchor", [](const Json& v) { return setting<Widget>(pair(v), [](Widget& w, Point anchor) { w.anchor(anchor.x, anchor.y); }); }},
    {"at", [](const Json& v) { return setting<Widget>(pair(v), [](Widget& w, Point at) { w.position(at); }); }},
    {"scale", [](const Json& v) { return setting<Widget>(both(v), [](Widget& w, Point scale) { w.scale(scale.x, scale.y); }); }},
    {"rotation", [](const Json& v) { return setting<Widget>(number(v), [](Widget& w, float degrees) { w.rotation(degrees); }); }},
    {"opacity", [](const Json& v) { return setting<Widget>(integer(v), [](Widget& w, int opacity) { w.opacity(opacity); }); }},
    {"colour",
     [](const Json& v) {
       // On a layout the colour fills the area, on other widgets it is the tint. An edit box is a
       // layout too, but readEdit() has already used up its "colour" for the letters.
       return setting<Widget>(colour(v), [](Widget& w, Colour tint) {
         if (auto* area = dynamic_cast<Layout*>(&w)) area->fill(tint);
         else w.tint(tint);
       });
     }},
    {"touch", [](const Json& v) { return setting<Widget>(flag(v), [](Widget& w, bool on) { w.touchable(on); }); }},
    {"enabled", [](const Json& v) { return setting<Widget>(flag(v), [](Widget& w, bool on) { w.enabled(on); }); }},
    {"visible", [](const Json& v) { return setting<Widget>(flag(v), [](Widget& w, bool on) { w.visible(on); }); }},
    {"clip", [](const Json& v) { return setting<Layout>(flag(v), [](Layout& w, bool on) { w.clip(on); }); }},
    {"direction", [](const Json& v) { return setting<ScrollView>(direction(v), [](ScrollView& w, Direction d) { w.direction(d); }); }},
    {"inner", [](const Json& v) { return setting<ScrollView>(pair(v), [](ScrollView& w, Point size) { w.innerSize(size.x, size.y); }); }},
};

// --- containers: children in a row, a column or a grid, each placed by its rectangle

struct Flow {
  enum Kind { Row, Column, Grid } kind;
  Point gap, pad;
  int columns = 1;
  Align align = Align::Left;  // of the children within their column; vertically, they are centred in their row

  size_t childrenPerRow(size_t count) const {
    // 0 for a row without children; the caller must not divide by it.
    if (kind == Row) return count;
    return kind == Grid ? static_cast<size_t>(columns) : 1;
  }

  void operator()(Widget& container) const {
    auto& children = container.children();
    size_t count = children.size();
    size_t across = childrenPerRow(count);
    // A grid with 5 columns but 2 children gets 2 widths, so that unused columns add no gaps to
    // the total. The check of `across` avoids a division by 0 in an empty row.
    std::vector<float> widths(std::min(across, count)), heights(across ? divideUp(count, across) : 0);
    auto outerSize = [](const Node& child) {
      // A mirrored child has a negative scale but takes up the same room.
      return Size{child.size().w * std::abs(child.scale().x), child.size().h * std::abs(child.scale().y)};
    };
    for (size_t i = 0; i < count; ++i) {
      Size size = outerSize(*children[i]);
      widths[i % across] = std::max(widths[i % across], size.w);
      heights[i / across] = std::max(heights[i / across], size.h);
    }
    auto totalLength = [](const std::vector<float>& lengths, float space, float rim) {
      // Gaps lie only between children, the rim on both sides: lengths 40 and 60 with gap 10 and
      // rim 5 give 120.
      float sum = 2 * rim + (lengths.empty() ? 0 : space * static_cast<float>(lengths.size() - 1));
      for (float length : lengths) sum += length;
      return sum;
    };
    // Only a container without a size is fitted to its children. A size from the layout stays,
    // because settings are applied before arranging.
    if (container.size() == Size{}) container.size(totalLength(widths, gap.x, pad.x), totalLength(heights, gap.y, pad.y));
    // Stretches the single line to the container, so that children are centred or aligned within
    // all of its room. With height 100, pad 10 and a highest child of 30, the line becomes 80
    // high.
    if (kind == Row && count) heights[0] = std::max(heights[0], container.size().h - 2 * pad.y);
    if (kind == Column && count) widths[0] = std::max(widths[0], container.size().w - 2 * pad.x);

    // y points upwards, so lines are filled from the top edge down.
    float x = pad.x, y = container.size().h - pad.y;
    for (size_t i = 0; i < count; ++i) {
      size_t line = i / across, column = i % across;
      Node& child = *children[i];
      Size size = outerSize(child);
      Point corner{x + spaceOnLeft(align, widths[column] - size.w), y - (heights[line] + size.h) / 2};
      // The child's own position is added as an offset, so "at" shifts it from its place. For the
      // same reason, arranging the same children twice would move them twice.
      child.position(child.position() + corner + Point{child.anchor().x * size.w, child.anchor().y * size.h});
      x += widths[column] + gap.x;
      bool isLineFull = column + 1 == across;
      if (!isLineFull) continue;
      x = pad.x;
      y -= heights[line] + gap.y;
    }
  }
};

// --- reading the layout files

struct WidgetKind {
  std::string_view name;
  Ref<Widget> (*make)();
};
// "layout" must stay first: KINDS[0] also makes rows, columns, grids and widgets whose kind is
// unknown.
constexpr WidgetKind KINDS[] = {
    {"layout", [] { return Ref<Widget>(make<Layout>()); }},     {"image", [] { return Ref<Widget>(make<ImageView>()); }},
    {"sprite", [] { return Ref<Widget>(make<Sprite>()); }},     {"button", [] { return Ref<Widget>(make<Button>()); }},
    {"check", [] { return Ref<Widget>(make<CheckBox>()); }},    {"label", [] { return Ref<Widget>(make<Label>()); }},
    {"rim", [] { return Ref<Widget>(make<RimLabel>()); }},      {"bar", [] { return Ref<Widget>(make<LoadingBar>()); }},
    {"scroll", [] { return Ref<Widget>(make<ScrollView>()); }}, {"list", [] { return Ref<Widget>(make<ListView>()); }},
    {"pages", [] { return Ref<Widget>(make<PageView>()); }},
};

// All the work happens in the constructor, and the result is then taken from `result`. The path
// and the known keys are views, so a Reader must not outlive their sources.
class Reader {
 public:
  Reader(std::string_view path, const Json& root) : path_(path) { read(root, result); }
  ParsedWidget result;

 private:
  void read(const Json& source, ParsedWidget& out) {
    // The list is shared by the whole recursion and describes one widget at a time.
    knownKeys_.clear();
    std::string kind = source["kind"] ? source["kind"].asText() : "layout";
    auto flow = choose<Flow::Kind>(source["kind"], {{"row", Flow::Row}, {"column", Flow::Column}, {"grid", Flow::Grid}});
    auto* known = findBy(KINDS, kind, &WidgetKind::name);
    if (flow) readFlow(source, *flow, out);
    else if (kind == "atlas") readAtlas(source, out);
    else if (kind == "edit") readEdit(source, out);
    else if (!known) complain("kind", kind);
    // Also reached by an atlas with unusable "cells", which thus becomes a plain layout that still
    // gets its settings and children.
    if (!out.make) out.make = known ? known->make : KINDS[0].make;
    for (const Key& key : KEYS) {
      // Skips keys that a special reader has used, so that the "align" of a column or the "size"
      // of an edit box is not applied a second time as a general setting.
      if (!source[key.name] || isKnown(key.name)) continue;
      // Noted before the value is read, so that a bad value is not reported as an unknown key as
      // well.
      knownKeys_.push_back(key.name);
      if (Setting setting = key.read(source[key.name])) out.settings.push_back(std::move(setting));
      else complain(key.name, source[key.name].dump());
    }
    for (const std::string& key : source.keys())
      if (key != "kind" && key != "children" && !isKnown(key)) complain("key", key);

    // Children come last: reading the first one clears knownKeys_, which the check above still
    // needs.
    Json children = source["children"];
    // Sized in advance, so that the references passed to read() stay valid during the loop.
    out.children.resize(static_cast<size_t>(children.count()));
    for (int i = 0; i < children.count(); ++i) read(children[i], out.children[i]);
  }

  void readFlow(const Json& source, Flow::Kind kind, ParsedWidget& out) {
    Flow flow{kind, {}, {}, 1, Align::Left};
    readKey(source, "gap", both, [&](Point gap) { flow.gap = gap; });
    readKey(source, "pad", both, [&](Point pad) { flow.pad = pad; });
    // At least 1, because Flow divides by the number of columns.
    readKey(source, "columns", integer, [&](int columns) { flow.columns = std::max(1, columns); });
    readKey(source, "align", align, [&](Align value) { flow.align = value; });
    out.make = KINDS[0].make;
    out.arrange = flow;
  }

  void readAtlas(const Json& source, ParsedWidget& out) {
    Json cells = source["cells"];
    auto w = integer(cells[1]), h = integer(cells[2]);
    // Noted even if the cells turn out to be unusable, so that there is only one complaint.
    knownKeys_.push_back("cells");
    if (!cells[0].isText() || !w || !h) return complain("cells", cells.dump());
    // The first character is left at its default, so the first cell stands for '0'.
    out.make = [file = cells[0].asText(), w = *w, h = *h] { return Ref<Widget>(make<AtlasLabel>(file, w, h)); };
  }

  void readEdit(const Json& source, ParsedWidget& out) {
    // Collected before the widget exists, because the constructor of EditBox uses them to size its
    // field, caret and letters. What is missing or malformed keeps its default.
    EditBox::Options options;
    readKey(source, "size", pair, [&](Point size) {
      options.w = size.x;
      options.h = size.y;
    });
    readKey(source, "max", integer, [&](int maxChars) { options.maxChars = maxChars; });
    readKey(source, "font", fontSize, [&](int size) { options.fontSize = size; });
    readKey(source, "password", flag, [&](bool on) { options.password = on; });
    readKey(source, "board", flag, [&](bool on) { options.board = on; });
    readKey(source, "hint", text, [&](const std::string& hint) { options.hint = hint; });
    readKey(source, "colour", colour, [&](Colour value) { options.colour = value; });
    out.make = [options] { return Ref<Widget>(make<EditBox>(options)); };
  }

  // Reads a key that only some kinds of widgets have.
  template <class Read, class Use>
  void readKey(const Json& source, std::string_view key, Read form, Use use) {
    if (!source[key]) return;
    knownKeys_.push_back(key);
    if (auto value = form(source[key])) use(*value);
    else complain(key, source[key].dump());
  }
  bool isKnown(std::string_view key) const { return contains(knownKeys_, key); }
  void complain(std::string_view subject, const std::string& value) {
    std::string line = "Layout " + std::string(path_) + ": unknown " + std::string(subject) + " " + value;
    // The whole message is also its key, so the same mistake in the same file is logged once,
    // however often the layout is read.
    logOnce(line, line);
  }

  std::string_view path_;
  std::vector<std::string_view> knownKeys_;  // keys of the current widget that have been read
};

Ref<Widget> build(const ParsedWidget& parsed) {
  Ref<Widget> widget = parsed.make();
  // Settings come before children, and arranging comes last, when the sizes of the children are
  // final: a nested container has already been arranged by its own build().
  for (auto& set : parsed.settings) set(*widget);
  auto* list = dynamic_cast<ListView*>(widget.get());
  auto* pages = dynamic_cast<PageView*>(widget.get());
  for (const ParsedWidget& child : parsed.children) {
    Ref<Widget> made = build(child);
    // Lists and pages take children through their own methods instead of add().
    if (list) list->push(*made);
    else if (pages) pages->addPage(*made);
    else widget->add(*made);
  }
  if (parsed.arrange) parsed.arrange(*widget);
  return widget;
}

// std::less<> allows lookups by string_view without making a string first.
std::map<std::string, ParsedWidget, std::less<>>& parsed() {
  static std::map<std::string, ParsedWidget, std::less<>> pieces;
  return pieces;
}

// Texts from parseLater() that wait for the first make() of their path.
std::map<std::string, std::string, std::less<>>& unparsed() {
  static std::map<std::string, std::string, std::less<>> files;
  return files;
}
}  // namespace

Layouts& layouts() {
  static Layouts instance;
  return instance;
}

Ref<Widget> Layouts::make(std::string_view path) {
  // The entry is taken out of the map before parsing, so a broken text is not tried again next
  // time. The extracted node lives until the end of the statement, which keeps the view passed to
  // parse() valid.
  if (auto entry = unparsed().find(path); entry != unparsed().end()) parse(path, unparsed().extract(entry).mapped());
  if (!parsed().contains(path) && !load(path)) return ::make<Layout>();  // if the kept text is broken, the file may still be intact
  Ref<Widget> root = build(parsed().find(path)->second);
  // Runs after each successful build, when the tree is complete, but not for the empty substitute
  // above.
  onMade_(path, *root);
  return root;
}

bool Layouts::load(std::string_view path) {
  auto json = files::read(path);
  if (json && parse(path, *json)) return true;
  // Tries the path again as long as disableUpdatedFile() returns true; the recursion ends when it
  // returns false. Broken text has been logged by parse() by then, so only an unreadable file is
  // logged below.
  if (files::disableUpdatedFile(path)) return load(path);
  if (!json) logOnce("layout " + std::string(path), "No layout " + std::string(path));
  return false;
}

bool Layouts::parse(std::string_view path, std::string_view json) {
  Json root = Json::parse(json);
  // An empty object counts as broken too.
  if (root.kind() != Json::Kind::Object || root.count() == 0) {
    logOnce("layout " + std::string(path), "Broken layout " + std::string(path));
    return false;
  }
  // Only after the check, so that broken text does not push out a layout that was parsed earlier.
  forget(path);
  parsed().insert_or_assign(std::string(path), Reader(path, root).result);
  return true;
}

void Layouts::parseLater(std::string_view path, std::string json) {
  // Needed because emplace() would keep an older text, and because make() would otherwise still
  // find the older parsed form if the new text is broken.
  forget(path);
  unparsed().emplace(path, std::move(json));
}

void Layouts::forget(std::string_view path) {
  if (auto entry = unparsed().find(path); entry != unparsed().end()) unparsed().erase(entry);
  if (auto known = parsed().find(path); known != parsed().end()) parsed().erase(known);
}
