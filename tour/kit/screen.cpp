/*
 * Finds out what a player could see and touch at this moment, by walking the tree of live nodes.
 * The nodes directly below a few holders count as screens and are listed from front to back.
 * Whether a node is in sight depends on the screens in front of its own and on the clipping areas
 * around it; whether it can be touched is decided by asking the finger what it would hit.
 * recordLayouts() has to run before the layouts are made, because they are recognized by the root
 * nodes it has noted.
 */
#include "tour/kit/screen.h"

#include <algorithm>
#include <filesystem>
#include <ranges>
#include <unordered_map>

#include "core/global_manager.h"
#include "engine/app/app.h"
#include "engine/app/finger.h"
#include "engine/app/touches.h"
#include "engine/scene/edit_box.h"
#include "engine/scene/layouts.h"
#include "engine/scene/scroll.h"
#include "engine/scene/sprite.h"
#include "tests/support/legible.h"
#include "ui/kit/text/rich_label.h"
#include "ui/kit/windows/container_manager.h"
#include "ui/kit/windows/ui_click_container.h"

namespace tour {
namespace {

// The life line tells whether the root still exists. The address alone does not, since a new node
// may get the address of a destroyed one.
struct CreatedLayout {
  LifeLine life;
  std::string name;
};
std::unordered_map<const Node*, CreatedLayout> createdLayouts;  // by their root nodes

std::string_view layoutRootedIn(const Node& node) {
  auto found = createdLayouts.find(&node);
  return found != createdLayouts.end() && found->second.life.isAlive() ? found->second.name : std::string_view();
}

// The layers do not exist at every moment, for example before the interface is built, so the scene
// alone is checked first.
bool isScreenHolder(const Node& node) {
  auto* layers = globalManager.containerManager;
  if (&node == app().scene()) return true;
  return layers && (&node == globalManager.uiClickContainer || layers->fixUIContainer == &node || layers->panelContainer == &node ||
                    layers->tipContainer == &node);
}

// The last child is drawn in front, so the children are taken in reverse. A holder within a holder
// is replaced by its own children at the same place in the order.
void collectScreens(Node& holder, std::vector<Node*>& found) {
  auto* layers = globalManager.containerManager;
  for (auto& child : std::views::reverse(holder.children())) {
    if (!isShown(*child)) continue;
    if (isScreenHolder(*child)) collectScreens(*child, found);
    else found.push_back(child.get());
    if (layers && child == layers->fixUIContainer) return;  // the layers below this one show the world
  }
}

bool isInside(const Node* node, const Node& holder) {
  while (node && node != &holder) node = node->parent();
  return node != nullptr;
}

bool isClipped(Node& node) {
  auto* area = dynamic_cast<Layout*>(&node);
  return area && (area->clip() || dynamic_cast<ScrollView*>(area));
}

// Looks only at the middle of the node, so a node whose edge is covered still counts as visible.
// Returns the foremost cover, or null.
Node* findCover(Node& node) {
  Node* ownScreen = &screenOf(node);
  Point middle = middleOf(node);
  for (Node* screen : screens()) {
    // Screens from here on lie behind the node and cannot cover it.
    if (screen == ownScreen) break;
    auto* widget = dynamic_cast<Widget*>(screen);
    bool solid = widget && widget->opacity() > 0 && (widget->touchable() || widget->parent() == globalManager.uiClickContainer);
    if (solid && widget->windowRect().contains(middle)) return screen;
  }
  return nullptr;
}

// A touchable node must get the touch itself. For others, such as a caption or a row, it is enough that their screen gets it.
bool canTouch(Widget* under, Node& node) {
  auto* widget = dynamic_cast<Widget*>(&node);
  if (widget && widget->touchable()) return isInside(under, node);
  return under && &screenOf(*under) == &screenOf(node);
}

// Joins each word once and skips empty ones: OK, OK and Bag become "OK | Bag". The limit counts
// letters, not bytes, so no character is cut in two.
std::string joinWords(const std::vector<std::string>& words) {
  constexpr int MAX_LETTERS = 600;
  std::string joined;
  std::set<std::string> said;
  for (auto& word : words)
    if (!word.empty() && said.insert(word).second) joined += (joined.empty() ? "" : " | ") + word;
  std::ranges::replace(joined, '\n', ' ');
  return utf8::length(joined) > MAX_LETTERS ? utf8::substring(joined, 0, MAX_LETTERS) + " ..." : joined;
}

}  // namespace

void recordLayouts() {
  layouts().onMade([](std::string_view path, Widget& root) {
    // Forgets the destroyed layouts from time to time. Otherwise, the benchmarks would see them as a leak.
    constexpr int LAYOUTS_PER_SWEEP = 256;
    static int made = 0;
    if (++made % LAYOUTS_PER_SWEEP == 0) std::erase_if(createdLayouts, [](auto& entry) { return !entry.second.life.isAlive(); });
    // Replaces the entry of a destroyed root that had the same address.
    createdLayouts[&root] = {root.lifeLine(), std::filesystem::path(path).stem()};
  });
}

// The root of a layout is a child of its view, so the name is looked up among the children.
std::string_view layoutOf(Node& node) {
  auto* view = dynamic_cast<View*>(&node);
  if (!view) return {};
  for (auto& child : view->children())
    if (auto name = layoutRootedIn(*child); !name.empty()) return name;
  return {};
}

std::set<std::string> visibleLayouts() {
  std::set<std::string> names;
  forEachShown(*app().scene(), [&](Node& node) {
    if (auto name = layoutRootedIn(node); !name.empty() && !findCover(node)) names.emplace(name);
  });
  return names;
}

bool isShown(const Node& node) {
  auto* widget = dynamic_cast<const Widget*>(&node);
  return node.visible() && (!widget || widget->enabled());
}

// A hidden node hides everything below it. Screens are visited from front to back, but the nodes
// within a screen in the order of drawing.
void forEachShown(Node& root, const std::function<void(Node&)>& visit) {
  if (!isShown(root)) return;
  visit(root);
  auto& children = root.children();
  bool frontFirst = isScreenHolder(root);
  for (size_t i = 0; i < children.size(); ++i) forEachShown(*children[frontFirst ? children.size() - 1 - i : i], visit);
}

std::vector<Node*> screens() {
  std::vector<Node*> found;
  if (app().scene()) collectScreens(*app().scene(), found);
  return found;
}

// Climbs until the parent is a holder. A node without a parent is its own screen.
Node& screenOf(Node& node) { return !node.parent() || isScreenHolder(*node.parent()) ? node : screenOf(*node.parent()); }

ScrollView* scrollViewIn(Node& node) {
  ScrollView* first = nullptr;
  forEachShown(node, [&](Node& each) {
    if (!first) first = dynamic_cast<ScrollView*>(&each);
  });
  return first;
}

std::string ownText(Node& node) {
  if (auto* label = dynamic_cast<Label*>(&node)) return label->text();
  auto* rich = dynamic_cast<RichLabel*>(&node);
  return rich ? rich->text() : "";
}

// Stops at the first node that has a text of its own, so that the labels inside a rich text do not
// repeat it. Hidden children are left out.
std::string allText(Node& node) {
  if (auto* box = dynamic_cast<EditBox*>(&node)) return box->text();
  std::string text = ownText(node);
  if (!text.empty()) return text;
  for (auto& child : node.children())
    if (std::string childText = isShown(*child) ? allText(*child) : ""; !childText.empty()) text += (text.empty() ? "" : " ") + childText;
  return text;
}

std::string withoutMarkup(const std::string& text) {
  std::string plain;
  for (auto& piece : parseRichText(text)) plain += piece.text;
  return plain;
}

// The vertical axis is turned round first: in a window 640 high, a place at y 100 becomes 540.
Point mapToWindow(Point place) { return layers().sceneObjContainer->toWindow({place.x, app().windowSize().h - place.y}); }

Point middleOf(Node& node) {
  auto* widget = dynamic_cast<Widget*>(&node);
  return widget ? Touches::middle(*widget) : node.windowRect().centre();
}

// Narrows the window by each clipping ancestor. The node's own clipping plays no part, and the
// result may be empty.
Rect visibleAreaOf(Node& node) {
  Rect opening{0, 0, app().windowSize().w, app().windowSize().h};
  for (Node* ancestor = node.parent(); ancestor; ancestor = ancestor->parent())
    if (isClipped(*ancestor)) opening = opening.intersection(ancestor->windowRect());
  return opening;
}

// A node that is larger than its list counts as scrolled away only if no part of it is in sight.
ScrollView* findListToScroll(Node& node) {
  ScrollView* outermost = nullptr;
  Rect rect = node.windowRect();
  for (Node* ancestor = node.parent(); ancestor; ancestor = ancestor->parent()) {
    auto* view = dynamic_cast<ScrollView*>(ancestor);
    if (!view) continue;
    Rect opening = view->windowRect();
    bool large = rect.w > opening.w || rect.h > opening.h;
    // In an opening 100 high, a row of 40 has to show its centre, while a page of 300 needs only
    // to overlap.
    if (large ? opening.intersection(rect).empty() : !opening.contains(rect.centre())) outermost = view;
    // Once this list has scrolled, the node will lie in its opening, so the lists further out are
    // checked for that opening. The outermost list is returned, because it has to scroll first.
    if (outermost == view) rect = opening;
  }
  return outermost;
}

// Returns an empty text if the node is in sight.
std::string whyHidden(Node& node) {
  Rect opening = visibleAreaOf(node);
  if (findListToScroll(node)) return "has scrolled out of its list";
  if (!opening.contains(middleOf(node)) && opening.intersection(node.windowRect()).empty()) return "lies outside the window";
  Node* cover = findCover(node);
  return cover ? "is covered by " + pathOf(*cover) : "";
}

TouchPoint findTouchPoint(Node& node) {
  if (findListToScroll(node)) return {{}, "has scrolled out of its list"};
  Rect opening = visibleAreaOf(node), visible = opening.intersection(node.windowRect());
  // If the middle is clipped, aims at the centre of the visible part: of a node from 0 to 100 that
  // shows only 70 to 100, this is 85. If nothing is visible, the middle is kept, and the next line
  // rejects it.
  Point middle = opening.contains(middleOf(node)) || visible.empty() ? middleOf(node) : visible.centre();
  if (!opening.contains(middle)) return {{}, "lies outside the window"};
  if (auto* button = dynamic_cast<Button*>(&node); button && !button->touchable()) return {{}, "takes no touches"};
  // Tries the middle first, then points to each side at 30 percent of the visible size, because
  // something small may lie on the middle. In a part 100 wide, these are 30 to the left and right.
  for (Point aside : {Point{0, 0}, {-1, 0}, {1, 0}, {0, 1}, {0, -1}}) {
    Point at = middle + Point{aside.x * visible.w, aside.y * visible.h} * 0.3f;
    if (canTouch(finger.widgetAt(at), node)) return {at, ""};
  }
  Widget* under = finger.widgetAt(middle);
  return {{}, "gets no touch: the finger meets " + (under ? pathOf(*under) : "nothing")};
}

std::string nameOf(Node& node) { return layoutOf(node).empty() ? node.name() : std::string(layoutOf(node)); }

std::string pathOf(Node& node) {
  if (globalManager.containerManager && layers().mapContainer.get() == &node) return "the ground";
  // A shade alone does not tell which window it belongs to, so the one on top is named.
  if (node.name() == "shade" && globalManager.uiClickContainer->top())
    return "the shade of " + pathOf(*globalManager.uiClickContainer->top());
  std::string path;
  // Leaves out the roots of layouts, because nameOf() already gives the layout's name to the view
  // above.
  for (Node* ancestor = &node; ancestor; ancestor = ancestor->parent())
    if (std::string name = nameOf(*ancestor); !name.empty() && layoutRootedIn(*ancestor).empty())
      path = name + (path.empty() ? "" : "/") + path;
  return path.empty() ? "something without a name" : path;
}

// Every line ends with a line break, on which abortScenario() relies when it removes the last
// character. Without anything to tap or read, the result is empty.
std::string describeScreens() {
  std::string lines;
  for (Node* screen : screens()) {
    std::vector<std::string> buttons, texts;
    forEachShown(*screen, [&](Node& node) {
      auto* widget = dynamic_cast<Widget*>(&node);
      // The labels within a rich text are skipped, because the rich text itself gives the whole.
      bool says = !ownText(node).empty() && !dynamic_cast<RichLabel*>(node.parent());
      if (widget && widget->touchable() && findTouchPoint(node).point) buttons.push_back(nameOf(node));
      if (says && whyHidden(node).empty()) texts.push_back(ownText(node));
    });
    if (texts.empty() && joinWords(buttons).empty()) continue;
    lines += "on the screen: " + pathOf(*screen) + "\n";
    if (!joinWords(buttons).empty()) lines += "  to tap: " + joinWords(buttons) + "\n";
    if (!texts.empty()) lines += "  to read: " + joinWords(texts) + "\n";
  }
  return lines;
}

// Skips floating messages, which are not widgets, because they may overlap other texts.
std::string illegibleTexts() {
  std::string complaints;
  for (Node* screen : screens())
    if (dynamic_cast<Widget*>(screen)) complaints += findIllegibleTexts(*screen);
  return complaints;
}

}  // namespace tour
