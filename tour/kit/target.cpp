/*
 * Builds the finders with which scenarios name things on the screen. A Target holds a description
 * and a function, and nothing is searched until that function is called with a root, so the same
 * Target can be asked again after the screen has changed. Larger targets are made by wrapping
 * copies of the functions of smaller ones, so they may be built from temporaries. A target that
 * finds nothing returns an empty list, and the caller decides whether to wait, scroll or give up.
 */
#include "tour/kit/target.h"

#include <algorithm>

#include "engine/app/app.h"
#include "engine/base/find.h"
#include "engine/base/text.h"
#include "engine/scene/scroll.h"
#include "tour/kit/screen.h"
#include "ui/kit/cells/base_grid.h"
#include "world/map/scene_obj_node.h"
#include "world/objects/scene_obj_info.h"

namespace tour {
namespace {

using Found = Target::Found;

// The result holds plain pointers into the scene, so it should be used before further frames run.
Found matching(Node& root, const std::function<bool(Node&)>& matches) {
  Found found;
  forEachShown(root, [&](Node& node) {
    if (matches(node)) found.push_back(&node);
  });
  return found;
}

// Keeps the order and drops duplicates. Without this, a node inside two nested outer matches would
// count twice and shift the index in operator[].
void append(Found& to, const Found& more) {
  for (Node* node : more)
    if (!contains(to, node)) to.push_back(node);
}

Target step(const std::string& name, SourceLine line) {
  auto matches = [name](Node& node) { return node.name() == name || layoutOf(node) == name; };
  return {name, [matches](Node& root) { return matching(root, matches); }, line};
}

// A ListView gives all its items, also those out of sight, so that a row's number is its number in
// the list. Other lists give the shown children of the scroll view or, without one, of the node
// itself.
Found rowsOf(Node& list) {
  Found rows;
  ScrollView* view = scrollViewIn(list);
  if (auto* rowList = dynamic_cast<ListView*>(view)) {
    for (int i = 0; i < rowList->count(); ++i) rows.push_back(rowList->item(i));
    return rows;
  }
  for (auto& child : view ? view->inner().children() : list.children())
    if (isShown(*child)) rows.push_back(child.get());
  return rows;
}

// Joined with `/`, so that the list becomes the scope of its rows and can be scrolled to find
// them.
Target rows(const Target& list) { return list / Target("row", rowsOf, list.line); }

// Compares characters with bytes: "购买" has 2 characters in 6 bytes, "buyBtn" has 6 in 6. A text in
// plain ASCII such as "3/5" is therefore taken for a path and needs text().
bool isChinese(const std::string& words) { return utf8::length(words) != std::ssize(words); }

}  // namespace

Target::Target(const std::string& pathOrChinese, SourceLine at)
    : Target(isChinese(pathOrChinese) ? text(pathOrChinese, at) : named(pathOrChinese, at)) {}

Found Target::findAll() const { return app().scene() ? find(*app().scene()) : Found{}; }

Target Target::operator/(const Target& inner) const {
  auto findBoth = [outer = find, within = inner.find](Node& root) {
    Found found;
    for (Node* node : outer(root)) append(found, within(*node));
    return found;
  };
  Target both(description + "/" + inner.description, findBoth, line);
  // The scope is the whole outer target, with its own scope: for a/b/c it is a/b, whose scope is
  // a.
  both.scope = std::make_shared<Target>(*this);
  return both;
}

Target Target::operator[](int index) const {
  Target result = *this;
  result.description += formatText("[%s]", index);
  result.find = [every = find, index](Node& root) {
    Found found = every(root);
    // An index outside the matches gives an empty result, the same as a target that is not there
    // yet.
    return index >= 0 && index < std::ssize(found) ? Found{found[index]} : Found{};
  };
  return result;
}

Target named(const std::string& path, SourceLine line) {
  size_t slash = path.rfind('/');
  // Splits at the last slash and recurses on the left part, so "a/b/c" becomes (a/b)/c.
  return slash == path.npos ? step(path, line) : named(path.substr(0, slash), line) / step(path.substr(slash + 1), line);
}

// Exact matches come first, so that "购买" (buy) finds the button before a question that contains the word.
Target text(const std::string& words, SourceLine line) {
  auto find = [plain = withoutMarkup(words)](Node& root) {
    // An empty text must be ruled out, because find("") succeeds in every string and each shown
    // node would match.
    Found found = matching(root, [&](Node& node) { return !plain.empty() && ownText(node).find(plain) != std::string::npos; });
    // Looks in a copy of the matches, because erase_if moves the elements of `found` while it
    // runs.
    std::erase_if(found, [&, candidates = found](Node* richText) {  // drops a rich text if a link in it also matches
      return std::ranges::any_of(candidates, [&](Node* link) { return link->parent() == richText; });
    });
    std::ranges::stable_partition(found, [&](Node* node) { return ownText(*node) == plain; });
    return found;
  };
  return {"\"" + words + "\"", find, line};
}

Target row(const Target& list, int index) { return rows(list)[index]; }

Target row(const Target& list, const Target& content) {
  Target result = rows(list);
  result.description += " with " + content.description;
  // Takes a copy of the old finder before it is replaced. The rows are filtered anew on each
  // search, and the scope is still the list.
  result.find = [every = result.find, content](Node& root) {
    Found found = every(root);
    std::erase_if(found, [&](Node* each) { return content.find(*each).empty(); });
    return found;
  };
  return result;
}

// Searches only the landmark's own row, because the other rows have the same buttons.
Target beside(const Target& landmark, const Target& wanted) {
  auto find = [landmark, wanted](Node& root) {
    Found found;
    // Climbs from the landmark and stops at the first ancestor that holds a match, so the nearest
    // button wins.
    for (Node* landmarkNode : landmark.find(root))
      for (Node* ancestor = landmarkNode; ancestor; ancestor = ancestor->parent()) {
        Found matches = wanted.find(*ancestor);
        append(found, matches);
        // A node whose grandparent is a ScrollView is a row, because rows lie in the view's inner
        // node. The screen is tested first, because the next test follows ancestor->parent()
        // without a null check.
        if (!matches.empty() || ancestor == &screenOf(*landmarkNode) || dynamic_cast<ScrollView*>(ancestor->parent()->parent())) break;
      }
    return found;
  };
  Target result(wanted.description + " beside " + landmark.description, find, landmark.line);
  // Takes over the landmark's scope, so that the landmark's list is the one to scroll.
  result.scope = landmark.scope;
  return result;
}

Target item(int templateId, SourceLine line) {
  auto matches = [templateId](Node& node) {
    auto* cell = dynamic_cast<BaseGrid*>(&node);
    // Cells without goods return null here and are passed over.
    return cell && cell->getGoodsTempInfo() && cell->getGoodsTempInfo()->templateId == templateId;
  };
  return {formatText("item %s", templateId), [matches](Node& root) { return matching(root, matches); }, line};
}

Target picture(const std::string& partOfPath, SourceLine line) {
  auto matches = [partOfPath](Node& node) {
    auto* widget = dynamic_cast<Widget*>(&node);
    return widget && widget->picture().find(partOfPath) != std::string::npos;
  };
  return {"picture " + partOfPath, [matches](Node& root) { return matching(root, matches); }, line};
}

Target figure(const SceneObjInfo& record, SourceLine line) {
  // Compares the object itself and not its name, so of two monsters with the same name only the
  // one with this record matches.
  auto matches = [wanted = Ref<const SceneObjInfo>(record)](Node& node) {
    auto* shown = dynamic_cast<SceneObjNode*>(&node);
    return shown && &shown->getObjInfo() == wanted.get();
  };
  return {record.getName(), [matches](Node& root) { return matching(root, matches); }, line};
}

}  // namespace tour
