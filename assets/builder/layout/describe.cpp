/*
 * Turns the JSON of a layout into a tree of nodes by recursion. readNode merges a source with its
 * style through withStyle and takes the fields from the merged keys, so later steps need not know
 * which of them came from a look. The entries of an arrangement pass through expandRepetition
 * before they return to readNode with the current node as parent, while parts go there directly.
 */
#include <regex>

#include "builder/layout/node.h"
#include "builder/names.h"

namespace layout {

namespace {

struct Reader {
  const Looks& looks;
  const fs::path& file;

  // Reads "name", "name: text" or only a text, which becomes a label without a name.
  static Json parseShortForm(const std::string& words) {
    // A single word is a name, so "Hello" names a node but "Hello there" is a label. "title:" has
    // an empty text, which still counts as given and can override a text of the look.
    static const std::regex named(R"(([A-Za-z_]\w*)(?::\s*([^]*))?)");
    std::smatch match;
    if (!std::regex_match(words, match, named)) return {{"look", "label"}, {"text", words}};
    Json keys = {{"name", match[1].str()}};
    if (match[2].matched) keys["text"] = match[2].str();
    return keys;
  }

  // Repeats a node whose name has braces: "cell{1..8}" becomes eight nodes, and "#" inside each of them becomes its number.
  static std::vector<Json> expandRepetition(const Json& source) {
    std::string name = source.is_string() ? source.get<std::string>() : source.value("name", "");
    size_t open = name.find('{');
    if (open == name.npos) return {source};
    std::vector<Json> copies;
    // The number is what remains between the characters before and after the braces: for
    // "a{1..3}_b", open is 1 and after is 2, so "a2_b" gives "2".
    size_t after = name.size() - name.find('}') - 1;
    for (auto& copyName : expandBraces(name)) {
      if (source.is_string()) {
        copies.push_back(copyName);
        continue;
      }
      std::string number = copyName.substr(open, copyName.size() - open - after);
      std::string text = source.dump();
      // Works on the dumped text, so "#" is replaced in nested children and in keys too. The
      // search goes on behind the inserted number.
      for (size_t at = text.find('#'); at != text.npos; at = text.find('#', at + number.size())) text.replace(at, 1, number);
      copies.push_back(Json::parse(text));
      copies.back()["name"] = copyName;
    }
    return copies;
  }

  // Reads one number for all edges, or [left, top, right, bottom].
  Edges readEdges(const Json& value) const {
    if (value.is_number()) return {value, value, value, value};
    if (value.is_array() && value.size() == 4) return {value[0], value[1], value[2], value[3]};
    fail(file, "pad is a number or [left, top, right, bottom]: " + value.dump());
  }

  void readChildren(Node& node, const Json& list) const {
    if (!list.is_array()) fail(file, "children must be a list in [ ]: " + list.dump());
    for (auto& child : list)
      for (auto& repetition : expandRepetition(child)) node.children.push_back(readNode(repetition, node));
  }

  Node readNode(const Json& source, const Node& parent) const {
    if (!source.is_string() && !source.is_object()) fail(file, "neither a name nor a description: " + source.dump());
    Node node;
    node.keys = looks.withStyle(source.is_string() ? parseShortForm(source) : source, file);
    const Json& keys = node.keys;
    node.name = keys.value("name", "");
    // "spread" holds for one level only; the children of such a node start with "centre".
    node.align = keys.value("align", parent.align == "spread" ? "centre" : parent.align);
    node.ink = keys.value("ink", parent.ink);
    node.gap = keys.value("gap", node.gap);
    node.font = keys.value("font", node.font);
    if (keys.contains("pad")) node.pad = readEdges(keys["pad"]);
    static const std::pair<const char*, Flow> FLOWS[] = {
        {"free", Flow::Free}, {"row", Flow::Row}, {"column", Flow::Column}, {"grid", Flow::Grid}};
    for (auto& [key, flow] : FLOWS)
      if (keys.contains(key)) {
        if (node.flow != Flow::None) fail(file, "both " + std::string(key) + " and another arrangement: " + node.name);
        node.flow = flow;
        // Must come after align and ink are set, because the children read them from this node.
        readChildren(node, keys[key]);
      }
    if (keys.contains("frame") || keys.contains("file")) node.kind = "image";
    if (node.flow != Flow::None) node.kind = "layout";
    // The later rule wins: a frame together with a row gives "layout", and an explicit kind beats
    // both.
    node.kind = keys.value("kind", node.kind);
    if (node.kind.empty()) fail(file, "no kind follows from the name of \"" + node.name + "\": give it a look or a kind");
    if (keys.contains("parts"))
      for (auto& [key, part] : keys["parts"].items())
        if (!part.is_null()) node.parts.push_back(readNode(part, node));
    return node;
  }
};

}  // namespace

// The default node serves as parent of the root, which thus starts with align "left" and ink
// "ink".
Node describe(const Json& source, const Looks& looks, const fs::path& file) { return Reader{looks, file}.readNode(source, Node{}); }

}  // namespace layout
