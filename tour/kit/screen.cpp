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

struct MadeLayout {
  LifeLine life;
  std::string name;
};
std::unordered_map<const Node*, MadeLayout> madeLayouts;  // by their root nodes

std::string_view layoutRootedIn(const Node& node) {
  auto found = madeLayouts.find(&node);
  return found != madeLayouts.end() && found->second.life.alive() ? found->second.name : std::string_view();
}

bool holdsScreens(const Node& node) {
  auto* layers = globalManager.containerManager;
  if (&node == app().scene()) return true;
  return layers && (&node == globalManager.uiClickContainer || layers->fixUIContainer == &node || layers->panelContainer == &node ||
                    layers->tipContainer == &node);
}

void collectScreens(Node& holder, std::vector<Node*>& found) {
  auto* layers = globalManager.containerManager;
  for (auto& child : std::views::reverse(holder.children())) {
    if (!shown(*child)) continue;
    if (holdsScreens(*child)) collectScreens(*child, found);
    else found.push_back(child.get());
    if (layers && child == layers->fixUIContainer) return;  // the layers below this one show the world
  }
}

bool inside(const Node* node, const Node& holder) {
  while (node && node != &holder) node = node->parent();
  return node != nullptr;
}

bool clips(Node& node) {
  auto* area = dynamic_cast<Layout*>(&node);
  return area && (area->clip() || dynamic_cast<ScrollView*>(area));
}

Node* coverOf(Node& node) {
  Node* own = &screenOf(node);
  Point middle = middleOf(node);
  for (Node* screen : screens()) {
    if (screen == own) break;
    auto* widget = dynamic_cast<Widget*>(screen);
    bool solid = widget && widget->opacity() > 0 && (widget->touchable() || widget->parent() == globalManager.uiClickContainer);
    if (solid && widget->windowRect().holds(middle)) return screen;
  }
  return nullptr;
}

// A touchable node must get the touch itself. For others, such as a caption or a row, it is enough that their screen gets it.
bool reaches(Widget* under, Node& node) {
  auto* widget = dynamic_cast<Widget*>(&node);
  if (widget && widget->touchable()) return inside(under, node);
  return under && &screenOf(*under) == &screenOf(node);
}

std::string joined(const std::vector<std::string>& words) {
  constexpr int MOST_LETTERS = 600;
  std::string all;
  std::set<std::string> said;
  for (auto& word : words)
    if (!word.empty() && said.insert(word).second) all += (all.empty() ? "" : " | ") + word;
  std::ranges::replace(all, '\n', ' ');
  return utf8::length(all) > MOST_LETTERS ? utf8::part(all, 0, MOST_LETTERS) + " ..." : all;
}

}  // namespace

void noteLayouts() {
  layouts().onMade([](std::string_view path, Widget& root) {
    constexpr int SWEEP_EVERY = 256;  // after this many new layouts, forgets the destroyed ones, which the benchmarks would see as a leak
    static int made = 0;
    if (++made % SWEEP_EVERY == 0) std::erase_if(madeLayouts, [](auto& entry) { return !entry.second.life.alive(); });
    madeLayouts[&root] = {root.lifeLine(), std::filesystem::path(path).stem()};
  });
}

std::string_view layoutOf(Node& node) {
  auto* view = dynamic_cast<View*>(&node);
  if (!view) return {};
  for (auto& child : view->children())
    if (auto name = layoutRootedIn(*child); !name.empty()) return name;
  return {};
}

std::set<std::string> layoutsInSight() {
  std::set<std::string> names;
  forEachShown(*app().scene(), [&](Node& node) {
    if (auto name = layoutRootedIn(node); !name.empty() && !coverOf(node)) names.emplace(name);
  });
  return names;
}

bool shown(const Node& node) {
  auto* widget = dynamic_cast<const Widget*>(&node);
  return node.visible() && (!widget || widget->enabled());
}

void forEachShown(Node& root, const std::function<void(Node&)>& visit) {
  if (!shown(root)) return;
  visit(root);
  auto& children = root.children();
  bool frontFirst = holdsScreens(root);
  for (size_t i = 0; i < children.size(); ++i) forEachShown(*children[frontFirst ? children.size() - 1 - i : i], visit);
}

std::vector<Node*> screens() {
  std::vector<Node*> found;
  if (app().scene()) collectScreens(*app().scene(), found);
  return found;
}

Node& screenOf(Node& node) { return !node.parent() || holdsScreens(*node.parent()) ? node : screenOf(*node.parent()); }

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

std::string allText(Node& node) {
  if (auto* box = dynamic_cast<EditBox*>(&node)) return box->text();
  std::string all = ownText(node);
  if (!all.empty()) return all;
  for (auto& child : node.children())
    if (std::string part = shown(*child) ? allText(*child) : ""; !part.empty()) all += (all.empty() ? "" : " ") + part;
  return all;
}

std::string withoutMarkup(const std::string& text) {
  std::string plain;
  for (auto& piece : parseRichText(text)) plain += piece.text;
  return plain;
}

Point inWindow(Point place) { return layers().sceneObjContainer->toWindow({place.x, app().windowSize().h - place.y}); }

Point middleOf(Node& node) {
  auto* widget = dynamic_cast<Widget*>(&node);
  return widget ? Touches::middle(*widget) : node.windowRect().centre();
}

Rect openingOf(Node& node) {
  Rect opening{0, 0, app().windowSize().w, app().windowSize().h};
  for (Node* around = node.parent(); around; around = around->parent())
    if (clips(*around)) opening = opening.cut(around->windowRect());
  return opening;
}

// A node that is larger than its list counts as scrolled away only if no part of it is in sight.
ScrollView* scrolledAwayIn(Node& node) {
  ScrollView* outermost = nullptr;
  Rect place = node.windowRect();
  for (Node* around = node.parent(); around; around = around->parent()) {
    auto* view = dynamic_cast<ScrollView*>(around);
    if (!view) continue;
    Rect opening = view->windowRect();
    bool large = place.w > opening.w || place.h > opening.h;
    if (large ? opening.cut(place).empty() : !opening.holds(place.centre())) outermost = view;
    if (outermost == view) place = opening;
  }
  return outermost;
}

std::string hindersSight(Node& node) {
  Rect opening = openingOf(node);
  if (scrolledAwayIn(node)) return "has scrolled out of its list";
  if (!opening.holds(middleOf(node)) && opening.cut(node.windowRect()).empty()) return "lies outside the window";
  Node* cover = coverOf(node);
  return cover ? "is covered by " + pathOf(*cover) : "";
}

Aim aimAt(Node& node) {
  if (scrolledAwayIn(node)) return {{}, "has scrolled out of its list"};
  Rect opening = openingOf(node), part = opening.cut(node.windowRect());
  Point middle = opening.holds(middleOf(node)) || part.empty() ? middleOf(node) : part.centre();
  if (!opening.holds(middle)) return {{}, "lies outside the window"};
  if (auto* button = dynamic_cast<Button*>(&node); button && !button->touchable()) return {{}, "takes no touches"};
  for (Point aside : {Point{0, 0}, {-1, 0}, {1, 0}, {0, 1}, {0, -1}}) {
    Point at = middle + Point{aside.x * part.w, aside.y * part.h} * 0.3f;
    if (reaches(finger.under(at), node)) return {at, ""};
  }
  Widget* under = finger.under(middle);
  return {{}, "gets no touch: the finger meets " + (under ? pathOf(*under) : "nothing")};
}

std::string nameOf(Node& node) { return layoutOf(node).empty() ? node.name() : std::string(layoutOf(node)); }

std::string pathOf(Node& node) {
  if (globalManager.containerManager && layers().mapContainer.get() == &node) return "the ground";
  if (node.name() == "shade" && globalManager.uiClickContainer->top())
    return "the shade of " + pathOf(*globalManager.uiClickContainer->top());
  std::string path;
  for (Node* part = &node; part; part = part->parent())
    if (std::string name = nameOf(*part); !name.empty() && layoutRootedIn(*part).empty()) path = name + (path.empty() ? "" : "/") + path;
  return path.empty() ? "something without a name" : path;
}

std::string describeScreens() {
  std::string lines;
  for (Node* screen : screens()) {
    std::vector<std::string> buttons, texts;
    forEachShown(*screen, [&](Node& node) {
      auto* widget = dynamic_cast<Widget*>(&node);
      bool says = !ownText(node).empty() && !dynamic_cast<RichLabel*>(node.parent());
      if (widget && widget->touchable() && aimAt(node).at) buttons.push_back(nameOf(node));
      if (says && hindersSight(node).empty()) texts.push_back(ownText(node));
    });
    if (texts.empty() && joined(buttons).empty()) continue;
    lines += "on the screen: " + pathOf(*screen) + "\n";
    if (!joined(buttons).empty()) lines += "  to tap: " + joined(buttons) + "\n";
    if (!texts.empty()) lines += "  to read: " + joined(texts) + "\n";
  }
  return lines;
}

// Skips floating messages, which are not widgets, because they may overlap other texts.
std::string illegibleTexts() {
  std::string complaints;
  for (Node* screen : screens())
    if (dynamic_cast<Widget*>(screen)) complaints += illegible(*screen);
  return complaints;
}

}  // namespace tour
